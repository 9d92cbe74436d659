#include "game/camera/ZoomedOut.h"

#include "engine/render/Camera.h"

float ZoomedOutShare()
{
    constexpr float nearby = 12, above = 30;    // heights of the camera, in metres, at which the result is 0 and 1
    const Camera* camera = Camera::Main();
    return camera ? glm::smoothstep(nearby, above, camera->Owner()->Position().y) : 0;
}

void LargerWhenZoomedOut::OnUpdate()
{
    constexpr float close = 36, far = 72;    // distances from the camera, in metres, at which objects start to grow and are largest
    const float share = ZoomedOutShare(),
                distance = share > 0 ? glm::distance(Camera::Main()->Owner()->Position(), Owner()->Position()) : 0,
                size = glm::mix(1.0f, most, share * glm::smoothstep(close, far, distance));
    if (std::exchange(_size, size) != size)
        enlarge(size);
}

LargerWhenZoomedOut::UnscaledScope::UnscaledScope()
{
    for (const LargerWhenZoomedOut* each : All())
        if (each->_size != 1)
            each->enlarge(1);
}

LargerWhenZoomedOut::UnscaledScope::~UnscaledScope()
{
    for (const LargerWhenZoomedOut* each : All())
        if (each->_size != 1)
            each->enlarge(each->_size);
}
