#include "engine/ui/MyRotate3D.h"

LAYOUT(MyRotate3D, rotateObj);

void MyRotate3D::OnDrag(Vector2 delta)
{
    constexpr float slip = 5;    // units: less turns nothing
    constexpr float degreesAUnit = 0.3f;
    if (rotateObj && std::abs(delta.x) >= slip)
        rotateObj->SetLocalAngles(rotateObj->LocalAngles() - Vector3(0, delta.x * degreesAUnit, 0));
}
