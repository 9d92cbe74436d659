#pragma once

#include "engine/ui/Widget.h"

// A place for models and sparks in the interface. It shows, at its place in the order, what lies below it in the tree and within its area; so it is cut off,
// fades and grows like any other widget.
//
//     <ModelViewport width="400" height="500"> <Model model="HumanCat1" class="Animator" y="-200" scale="180" angles="0 170 0"/> </ModelViewport>
//
// A metre of the model is as many units as its scale says.
class ModelViewport : public Widget
{
public:
    float reach = 1000;    // units before and behind its object

protected:
    void OnDraw(Painter& painter) const override;

private:
    friend class ModelViewportRenderer;

    mutable std::optional<Vector2> _shift;    // from a pixel of the screen to the one of the picture that all stages share
};
