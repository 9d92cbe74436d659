#pragma once

#include "engine/ui/Widget.h"

// Shows 3D models and particles in the UI. Add them as children of the widget. They are only visible within the widget's area, and are
// layered, clipped, scaled and faded along with it.
//
//     <ModelViewport width="400" height="500"> <Model model="HumanCat1" y="-200" scale="180" angles="0 170 0"/> </ModelViewport>
//
// A model's `scale` is the number of canvas units per metre.
class ModelViewport : public Widget
{
public:
    float reach = 1000;    // how far the visible space extends in front of the object and behind it, in canvas units

protected:
    void OnDraw(Painter& painter) const override;

private:
    friend class ModelViewportRenderer;

    // The offset from a screen pixel to the matching pixel in the texture that all model viewports share. Empty while the widget isn't
    // visible.
    mutable std::optional<Vector2> _textureOffset;
};
