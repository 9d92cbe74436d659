#pragma once

#include "engine/objects/Listed.h"
#include "engine/render/ModelData.h"

// Large numbers of small things on the ground: grass, clover, pebbles.
// They grow out of the ground as the camera approaches, shrink around the feet of characters, and cast no shadows.
class ScatteredModels : public Listed<ScatteredModels>
{
public:
    struct Plant
    {
        const ModelData* data = nullptr;
        Vector3 position{0};    // in world space
        float turn = 0;         // radians about the y axis
        float size = 1;
        float tone = 1;    // brightness: multiplies the model's colours
        bool isShown = true;
    };

    float reach = 24;     // maximum distance from the camera at which plants are visible, in metres
    float sway = 0.5f;    // how far the wind bends the plants at a height of one metre, in metres

    std::vector<Plant> plants;    // set this in code, because layouts can't
};
