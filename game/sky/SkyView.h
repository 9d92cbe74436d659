#pragma once

#include "engine/Std.h"

// The camera's view in the sky's local space. It tells which stars are in view without converting each star to world space.
struct SkyView
{
    Vector3 eye{0};        // the camera's position
    Vector3 forward{0};    // the direction in which the camera looks
    float angle = 0;       // the largest visible angle from `forward`, as 360 * (1 - cos(angle)): 110 means 46 degrees, 80 means 39 degrees

    bool Sees(Vector3 position) const { return (1 - glm::dot(forward, glm::normalize(position - eye))) * 360 < angle; }
};
