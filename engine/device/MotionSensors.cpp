#include "engine/device/MotionSensors.h"

#include "engine/base/Clock.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/device/LocationService.h"
#include "engine/input/Gestures.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/tasks/Task.h"

namespace
{
constexpr const char* taskTag = "MotionSensors";

ResetOnRestart<MotionSensors> current;

// Returns the angles, in degrees, by which a one-finger drag turns the simulated device in this frame: x to the right, y up.
Vector2 TurnByFinger()
{
    if (Gestures::Fingers().size() != 1 || !Camera::Main())
        return Vector2(0);
    const float height = 2 * std::tan(glm::radians(Camera::Main()->fieldOfView / 2));    // height of the visible area at a distance of 1
    const Vector2 offset = Gestures::MeanDelta() * height / static_cast<float>(Screen::Height());
    return -glm::degrees(offset);    // the device turns the opposite way, so that the finger seems to drag the sky
}

Vector2 TurnByKeys()
{
    constexpr float speed = 40;    // degrees per second
    const auto between = [](Key less, Key more)
    { return static_cast<float>(Input::IsHeld(more)) - static_cast<float>(Input::IsHeld(less)); };
    return Vector2(between(Key::Left, Key::Right), between(Key::Down, Key::Up)) * speed * static_cast<float>(Clock::DeltaTime());
}

Task Turn()
{
    while (true)
    {
        MotionSensors& device = MotionSensors::Current();
        const Vector2 turn = TurnByFinger() + TurnByKeys();
        device.pitch = std::clamp(device.pitch + turn.y, -80.0f, 80.0f);
        device.heading += turn.x / std::cos(glm::radians(device.pitch));
        co_await NextFrame();
    }
}

Quaternion About(Vector3 axis, float degrees)
{
    return glm::angleAxis(glm::radians(degrees), axis);
}
}

MotionSensors& MotionSensors::Current()
{
    return *current;
}

void MotionSensors::Enable()
{
    heading = LocationService::Guess().latitude < 0 ? 0 : 180;
    pitch = 0;
    Disable();
    Run(Turn(), taskTag);
}

void MotionSensors::Disable()
{
    Tasks::Kill(taskTag);
}

Quaternion MotionSensors::Attitude() const
{
    return About({0, 0, 1}, -heading) * About({1, 0, 0}, 90 + pitch);
}

Vector3 MotionSensors::MagneticField() const
{
    const float east = glm::radians(compassError);
    return glm::inverse(Attitude()) * Vector3(20 * std::sin(east), 20 * std::cos(east), -44);
}
