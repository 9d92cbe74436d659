#pragma once

#include "engine/objects/Listed.h"
#include "engine/render/ModelData.h"

// Small things that stand about in great numbers: grass, clover, pebbles. They come out of the ground as one comes near, and throw no shadows.
class ScatteredModels : public Listed<ScatteredModels>
{
public:
    struct Plant
    {
        const ModelData* data = nullptr;
        Vector3 place{0};
        float turn = 0;    // radians
        float size = 1;
        float tone = 1;    // times its own colours
        bool isShown = true;
    };

    float reach = 24;     // metres from which one sees them
    float sway = 0.5f;    // in the wind, as a Model's

    std::vector<Plant> plants;
};
