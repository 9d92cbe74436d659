#pragma once

#include "engine/ui/Widget.h"

// Lets the player turn a model by dragging to the side.
class MyRotate3D : public Widget
{
public:
    Ref<Object> rotateObj;

    MyRotate3D() { isTouchable = keepsDrag = true; }

protected:
    void OnDrag(Vector2 delta) override;
};
