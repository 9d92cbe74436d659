#pragma once

#include "engine/ui/Widget.h"

// Darkness with a soft round hole, at what the player is to touch next, and an arrow that points there from the middle of the screen. It takes
// no touches itself.
//
//     <TutorialMask id="mask" style="guide"/>       mask->SetMaskPosition(260, 368, -811);
class TutorialMask : public Widget
{
public:
    float size = 240;     // of the hole
    Vector2 hole{0};      // its middle, seen from the object
    Ref<Object> arrow;    // its tip; it points down

    void SetMaskPosition(float holeSize, float posX, float posY);

    std::array<Rect, 4> Around() const;    // what lies above, below, left and right of the hole

protected:
    void OnDraw(Painter& painter) const override;
};
