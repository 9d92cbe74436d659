#include "engine/ui/MyRotate3D.h"

#include "engine/base/Clock.h"

LAYOUT(MyRotate3D, rotateObj);
LAYOUT(Rotate3DObject);
LAYOUT(Rotate3DObject2);

namespace
{
void Turn(Object& object, float degrees)
{
    object.SetLocalAngles(object.LocalAngles() + Vector3(0, degrees, 0));
}
}

void MyRotate3D::OnPress(bool isPressed)
{
    Widget::OnPress(isPressed);
    _moved = 0;
    keepsDrag = false;
}

// Accumulates small movements, and turns the model only when they reach a threshold. That way, a trembling finger doesn't turn the model,
// but a slow drag does.
void MyRotate3D::OnDrag(Vector2 delta)
{
    constexpr float threshold = 5;    // canvas units
    constexpr float degreesPerUnit = 0.3f;
    _moved += delta.x;
    if (!rotateObj || std::abs(_moved) < threshold)
        return;
    Turn(*rotateObj, -std::exchange(_moved, 0.0f) * degreesPerUnit);
    keepsDrag = true;    // from now on, the page doesn't scroll, even if the finger moves up or down
}

void Rotate3DObject::OnUpdate()
{
    constexpr float degreesPerSecond = 30;
    Turn(*Owner(), -degreesPerSecond * static_cast<float>(Clock::DeltaTime()));
}

void Rotate3DObject2::OnUpdate()
{
    constexpr float degreesPerSecond = 15, left = 140, right = 220;
    Turn(*Owner(), (_isValue ? -degreesPerSecond : degreesPerSecond) * static_cast<float>(Clock::DeltaTime()));
    const float yaw = Owner()->LocalAngles().y;
    _isValue = _isValue ? yaw >= left : yaw > right;
}
