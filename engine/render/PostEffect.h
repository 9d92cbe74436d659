#pragma once

#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"

// Something that happens to the whole picture of the world before the interface lies over it: a photo filter, rain on the lens, a glow.
// Switched off it costs nothing; several follow one another by their order.
//
//     <Camera class="PostEffect" effect="Sepia" values="0.8"/>
//
// content/effects/Sepia.glsl says what becomes of each point, 0 to 1 across the picture:
//
//     vec3 Change(vec2 at)
//     {
//         return mix(Picture(at), vec3(Grey(Picture(at))) * vec3(1.1, 0.95, 0.75), values.x);
//     }
//
// A file may hold several looks, named like `vec3 Chalk(vec2 at)`: effect="Lines.Chalk" is that one.
//
// There it may ask for Picture(at), a soft copy Blurred(at), Grey(colour), Noise(at), how much of an
// Edge(at, width) or a Stroke(at, width) there is, and for `pixel`, the size of one, `aspect`, `time`, `values` and the
// three colours `dark`, `middle` and `light`. AspectCorrected(at) measures patterns: 1 is the picture's height, so they look alike on every
// screen.
class PostEffect : public Listed<PostEffect>
{
public:
    std::string effect;
    Vector4 values{0};
    Colour dark{0, 0, 0}, middle{0.5f, 0.5f, 0.5f}, light{1, 1, 1};
    int order = 0;

    static std::vector<PostEffect*> InOrder();    // that are switched on
};
