#pragma once

#include "engine/Std.h"

// Where the player looks, seen from the sky's own frame. So one look serves for all stars, however the sky has turned.
struct SkyView
{
    Vector3 eye{0};
    Vector3 forward{0};
    float angle = 0;    // 110 is about 46 degrees to all sides, 80 is 39

    bool Sees(Vector3 place) const { return (1 - glm::dot(forward, glm::normalize(place - eye))) * 360 < angle; }
};
