#pragma once

#include "engine/ui/Widget.h"

// Holds its object at a side of the widget around it, or of the screen when there is none but the canvas. A parent that is not at its own place yet,
// because it slides or grows, takes it along.
//
//     <Anchor side="TopRight" offset="-60 -80"> … </Anchor>          <Sprite class="Anchor" side="TopRight" name="notice"/>
class Anchor : public Component
{
public:
    NESTED_ENUM(Side, BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center)

    Side side = Side::Center;
    Vector2 relativeOffset{0};    // in widths and heights of what it is anchored to
    Vector2 offset{0};            // in units

    void Update();

protected:
    void OnEnable() override;
    void OnLateUpdate() override;
};
