#pragma once

#include "engine/ui/Widget.h"

// A rounded surface, sharp at every size: cards, rows, buttons, plates and pills are made of it.
class Box : public Widget
{
public:
    float corner = 0;                       // radius; more than half its height makes a pill
    float edge = 0;                         // a darker lower edge below its face, so that it looks thick
    Colour edgeColour = Colour::Clear();    // clear: a darker tone of its own colour
    float border = 0;                       // a line around it
    Colour borderColour;
    float shadow = 0;    // how far a soft shadow reaches
    float shadowAlpha = 0.25f;
    Vector2 padding{0};    // with it, a width or height of 0 is that of what lies in the box, and this much more on each side

protected:
    std::optional<Vector2> NaturalSize() const override;
    void OnDraw(Painter& painter) const override;
    void Draw(Painter& painter, const Colour& face, const Colour& below, float thickness) const;
};
