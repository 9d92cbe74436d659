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

    // The space between the box and its content. If this is set, a `width` or `height` of 0 fits the box to its largest child. Children
    // that fill the box are ignored, so at least one child must have a size of its own: a label, an image, or a widget with both `width`
    // and `height`.
    Vector2 padding{0};

protected:
    std::optional<Vector2> NaturalSize() const override;
    void OnDraw(Painter& painter) const override;

    // Draws the box with the given colours and strip height instead of its own. Button uses this to look different while it is pressed or
    // unavailable.
    void Draw(Painter& painter, const Colour& faceColour, const Colour& stripColour, float stripHeight) const;
};
