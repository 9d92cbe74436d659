#pragma once

#include "engine/base/Enum.h"

struct Ray
{
    Vector3 origin{0};
    Vector3 direction{0, 0, 1};    // of length 1
};

ENUM(SolidShape, Box, Ball, Capsule)

// A simple body somewhere in the world.
struct Solid
{
    SolidShape shape = SolidShape::Box;
    Vector3 centre{0};
    glm::mat3 axes{1};
    Vector3 half{0.5f};    // half of its size; a ball and a capsule are as thick as x, and a capsule stands along its y

    float Reach() const;                                         // the farthest of it from its centre
    std::optional<float> DistanceAlong(const Ray& ray) const;    // where a ray hits it; 0 from inside, nothing when it misses
    Vector3 NearestPoint(Vector3 point) const;                   // the point itself when it is inside
    bool Touches(const Solid& other) const;
};
