#pragma once

#include "engine/ui/Widget.h"

// Darkness with a soft hole, at what the player is to touch next, and an arrow that points there from the middle of the screen, or from
// beside it. It takes no touches itself.
//
//     <TutorialMask id="mask" style="guide"/>       mask->SetMaskPosition({368, -811}, {192, 192}, 100);
class TutorialMask : public Widget
{
public:
    Vector2 hole{0};    // its middle, seen from the object
    Vector2 size{240};
    float corner = 120;    // its radius
    Ref<Object> arrow;     // its tip; it points down

    void SetMaskPosition(Vector2 place, Vector2 holeSize, float holeCorner, bool isArrowBeside = false);

    std::array<Rect, 4> AreasAroundHole() const;    // what lies above, below, left and right of the hole

protected:
    void OnDraw(Painter& painter) const override;
};
