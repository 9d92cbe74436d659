#pragma once

#include "engine/ui/Widget.h"

// Keeps its object at an edge, a corner or the centre of the parent widget, even when the parent moves or changes size. Without a parent
// widget, the object is anchored to the screen.
//
//     <Anchor side="TopRight" offset="-60 -80"> … </Anchor>
//     <Sprite class="Anchor" side="Left" sprite="icon_news"/>
class Anchor : public Component
{
public:
    NESTED_ENUM(Side, BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center)

    Side side = Side::Center;
    Vector2 relativeOffset{0};    // offset as a fraction of the parent's width and height
    Vector2 offset{0};            // offset in canvas units, in addition to relativeOffset

    void Update();

protected:
    void OnEnable() override;
    void OnLateUpdate() override;
};
