#pragma once

#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"

// A post-processing effect, such as a photo filter, rain on the lens or a glow. It changes the image of the world, but not the UI.
// Every enabled effect in the scene is applied, whichever object it is on. A disabled effect costs nothing.
//
//     <Camera class="PostEffect" effect="Sepia" values="0.8 0 0 0"/>
//
// The function `Change` in content/effects/Sepia.glsl returns the new colour of each point. `at` goes from 0 to 1 across the image:
//
//     vec3 Change(vec2 at)
//     {
//         return mix(Picture(at), vec3(Grey(Picture(at))) * vec3(1.1, 0.95, 0.75), values.x);
//     }
//
// A file may contain several effects: effect="Lines.Chalk" runs the function `vec3 Chalk(vec2 at)` in Lines.glsl.
//
// Besides the fields `values`, `dark`, `middle` and `light` of this class, the GLSL files can use:
//
//     Picture(at)           colour of the image at this point
//     Blurred(at)           colour of the blurred image at this point
//     Grey(colour)          brightness of a colour
//     Noise(point)          smooth noise, 0 to 1: random values at integer coordinates, interpolated in between
//     Chance(point)         a random number, 0 to 1, always the same for the same point
//     Edge(at, width)       how much the colours differ across this width, which is a fraction of the image's height
//     Stroke(at, width)     like Edge, but also finds the middle of shapes thinner than the width
//     AspectCorrected(at)   the point in units of the image's height, so that patterns have the same proportions on every screen
//     pixel                 width and height of a pixel, in units of `at`
//     aspect                width / height of the image
//     time                  game time in seconds, which restarts at 0 every hour
class PostEffect : public Listed<PostEffect>
{
public:
    std::string effect;    // for example "Sepia" or "Lines.Chalk"
    Vector4 values{0};     // parameters of the effect; the comment above its GLSL function says what they mean
    Colour dark{0, 0, 0}, middle{0.5f, 0.5f, 0.5f}, light{1, 1, 1};
    int order = 0;    // effects with a lower order are applied first

    static std::vector<PostEffect*> InOrder();    // returns the enabled effects, sorted by `order`
};
