#pragma once

#include "engine/Std.h"

// The frame of the milky way among the stars (whose axes are y to the north, right ascension 0 along -z), and its map: 360 degrees of
// longitude across from its heart, a byte each for how bright it is.
struct Galaxy
{
    static constexpr glm::ivec2 MapSize{2048, 512};
    static constexpr float MapReach = 50;    // degrees to both sides of the band; beyond is nothing

    static constexpr Vector3 Centre{-0.873437f, -0.483835f, 0.054876f};        // longitude 0
    static constexpr Vector3 Longitude90{-0.44483f, 0.746982f, -0.494109f};    // longitude 90, in the swan
    static constexpr Vector3 North{-0.198076f, 0.455984f, 0.867666f};
};
