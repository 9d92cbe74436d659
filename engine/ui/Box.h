#pragma once

#include "engine/ui/Widget.h"

// A rounded rectangle that stays sharp at any size. Used as the background of cards, rows, buttons and titles.
class Box : public Widget
{
public:
    float corner = 0;                       // corner radius; half the height or more makes the ends fully round
    float edge = 0;                         // height of a darker strip below the box, which makes the box look raised
    Colour edgeColour = Colour::Clear();    // if transparent, the edge is a darker shade of `colour`
    float border = 0;                       // width of the outline around the box; 0 for none
    Colour borderColour;
    float shadow = 0;    // width of the soft shadow around the box; 0 for none
    float shadowAlpha = 0.25f;

    // Fits the box to its content: if this is set, a width or height of 0 means that of the largest child, plus this padding on each side.
    // A child with only a width, or only a height, needs a natural size (see Widget::width), because it can't take the other dimension from
    // the box.
    Vector2 padding{0};

protected:
    std::optional<Vector2> NaturalSize() const override;
    void OnDraw(Painter& painter) const override;

    // Draws the box with the given colours and strip height instead of its own. Button uses this to look different while it is pressed or
    // unavailable.
    void Draw(Painter& painter, const Colour& faceColour, const Colour& stripColour, float stripHeight) const;
};
