#include "game/camera/FromAfar.h"

#include "engine/picture/Camera.h"

float ShareFromAfar()
{
    constexpr float nearby = 12, above = 30;    // the camera's height in metres
    const Camera* camera = Camera::Main();
    return camera ? glm::smoothstep(nearby, above, camera->Owner()->Position().y) : 0;
}

void LargerFromAfar::OnUpdate()
{
    constexpr float close = 36, far = 72;    // metres from the camera
    const float share = ShareFromAfar(), way = share > 0 ? glm::distance(Camera::Main()->Owner()->Position(), Owner()->Position()) : 0,
                size = glm::mix(1.0f, most, share * glm::smoothstep(close, far, way));
    if (std::exchange(_size, size) != size)
        enlarge(size);
}

LargerFromAfar::OwnSizes::OwnSizes()
{
    for (const LargerFromAfar* each : All())
        if (each->_size != 1)
            each->enlarge(1);
}

LargerFromAfar::OwnSizes::~OwnSizes()
{
    for (const LargerFromAfar* each : All())
        if (each->_size != 1)
            each->enlarge(each->_size);
}
