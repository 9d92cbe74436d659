#pragma once

#include "engine/base/Enum.h"

struct Ray
{
    Vector3 origin{0};
    Vector3 direction{0, 0, 1};    // a unit vector
};

ENUM(SolidShape, Box, Ball, Capsule)

// A box, ball or capsule in world space. A capsule is a cylinder with rounded ends.
struct Solid
{
    SolidShape shape = SolidShape::Box;
    Vector3 centre{0};
    glm::mat3 axes{1};     // the solid's own x, y and z axes, as unit vectors
    Vector3 half{0.5f};    // half the size along each axis. For a ball or a capsule, x is the radius; a capsule extends along y

    float BoundingRadius() const;                                // radius of the bounding sphere around the centre
    std::optional<float> DistanceAlong(const Ray& ray) const;    // distance to the hit; 0 if the ray starts inside, empty if it misses
    Vector3 NearestPoint(Vector3 point) const;    // the point of the solid nearest to `point`; `point` itself if it is inside
    bool Touches(const Solid& other) const;
};
