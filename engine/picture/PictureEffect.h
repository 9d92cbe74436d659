#pragma once

#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"

// Something that happens to the whole picture of the world before the interface lies over it: a photo filter, rain on the lens, a glow.
// Switched off it costs nothing; several follow one another by their order.
//
//     <Camera class="PictureEffect" effect="Sepia" values="0.8"/>
//
// content/effects/Sepia.glsl says what becomes of each point, 0 to 1 across the picture:
//
//     vec3 Change(vec2 at)
//     {
//         return mix(Picture(at), vec3(Grey(Picture(at))) * vec3(1.1, 0.95, 0.75), values.x);
//     }
//
// There it may ask for Picture(at), a soft copy Softened(at), Grey(colour), Noise(at), and for `pixel`, the size of one, `aspect`, `time` and `values`.
class PictureEffect : public Listed<PictureEffect>
{
public:
    std::string effect;
    Vector4 values{0};
    int order = 0;

    static std::vector<PictureEffect*> InOrder();    // that are switched on
};
