#pragma once

#include "engine/ui/Widget.h"

// A mask that darkens the screen, except for a hole around the widget that the player should touch next. An arrow points at the hole. The
// mask itself doesn't respond to touches.
//
//     <TutorialMask id="mask" style="guide"/>       mask->SetMaskPosition({368, -811}, {192, 192}, 100);
class TutorialMask : public Widget
{
public:
    Vector2 hole{0};       // centre of the hole in the object's local space
    Vector2 size{240};     // size of the hole
    float corner = 120;    // corner radius of the hole
    Ref<Object> arrow;     // an arrow that points down, with its tip at the origin

    // Moves the hole, and puts the arrow on the side that faces the middle of the screen: above or below the hole, or beside it if
    // `isArrowBeside` is set.
    void SetMaskPosition(Vector2 place, Vector2 holeSize, float holeCorner, bool isArrowBeside = false);

    std::array<Rect, 4> AreasAroundHole() const;    // returns the areas above, below, left and right of the hole, in local space

protected:
    void OnDraw(Painter& painter) const override;
};
