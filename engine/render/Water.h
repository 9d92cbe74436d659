#pragma once

#include "engine/objects/Listed.h"
#include "engine/render/Camera.h"

// Makes the Model on the same object look like water, with ripples, glittering moonlight, and waterfalls where the surface is steep.
//
//     <Model model="Pond" class="Water"/>
//
// Water always reflects the sky. Reflections of the world are off by default, because they require rendering the world a second time.
// Only one water surface at a time can reflect the world correctly, because all of them share one reflection.
class Water : public Listed<Water>
{
public:
    LayerMask mirrored{0};    // layers that the water reflects; if empty, it reflects only the sky
    float height = -0.2f;     // height of the water's surface above the object, in metres

    static Water* Mirroring();    // returns the water that reflects the world; nullptr if there is none
};
