#pragma once

#include "engine/Std.h"

// The camera's view in the sky's local space. It tells which stars are in view without converting each star to world space.
struct SkyView
{
    Vector3 eye{0};        // the camera's position
    Vector3 forward{0};    // the direction in which the camera looks
    float angle = 0;       // stored as 360 * (1 - cos(a)), where a is half the angle of the visible cone: 110 for 46 degrees, 80 for 39

    bool Sees(Vector3 position) const { return (1 - glm::dot(forward, glm::normalize(position - eye))) * 360 < angle; }
};
