#pragma once

#include "engine/Std.h"

// The axes of the galactic coordinate system, and the format of the Milky Way's brightness map. The axes are given in the coordinate system
// of the stars: y points to the celestial north pole, and -z to right ascension 0. The map has one byte per pixel. From left to right, it
// spans 360 degrees of galactic longitude, starting at the galactic centre. Its first row is the northernmost.
struct Galaxy
{
    static constexpr glm::ivec2 MapSize{2048, 512};    // pixels
    static constexpr float MapReach = 50;              // degrees covered on each side of the galactic equator; the sky beyond is dark

    static constexpr Vector3 Centre{-0.873437f, -0.483835f, 0.054876f};        // towards the galactic centre, at longitude 0
    static constexpr Vector3 Longitude90{-0.44483f, 0.746982f, -0.494109f};    // towards longitude 90, in the constellation Cygnus
    static constexpr Vector3 North{-0.198076f, 0.455984f, 0.867666f};          // towards the north galactic pole
};
