#pragma once

#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"

// A small light in the world, with a soft glow around it. Models bring their own; this one is for fires, moths and whatever else shines.
class Lamp : public Listed<Lamp>
{
public:
    Colour colour = Colour::Of("#FFD98A");
    float reach = 4;    // metres
    float strength = 1;
    float glow = 0.5f;    // the size of what one sees around it, in metres
    float flicker = 0;    // 0 burns steadily, 1 like a fire in the wind

    float Strength() const;    // now
};
