#pragma once

#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"

// A small light in the world, with a soft glow around it. Models can contain lights of their own; this component is for all others, such as
// the light of a fire or a visual effect.
class Lamp : public Listed<Lamp>
{
public:
    Colour colour = Colour::Of("#FFD98A");
    float reach = 4;       // how far the light reaches, in metres
    float strength = 1;    // scales the brightness
    float glow = 0.5f;     // diameter of the visible glow, in metres; 0 for no glow
    float flicker = 0;     // 0 is steady, 1 flickers like a fire in the wind

    float Strength() const;    // returns `strength` with the current flicker applied
};
