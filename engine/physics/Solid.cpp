#include "engine/physics/Solid.h"

namespace
{
// HitBall, HitBox and HitCapsule return the distance at which a ray enters the solid: 0 if it starts inside, nullopt if it misses. The ray
// is in the solid's local space.
std::optional<float> HitBall(Vector3 origin, Vector3 direction, float radius)
{
    const float along = glm::dot(origin, direction), outside = glm::dot(origin, origin) - radius * radius;
    if (outside <= 0)
        return 0;
    const float root = along * along - outside;
    return along > 0 || root < 0 ? std::nullopt : std::optional(-along - std::sqrt(root));
}

std::optional<float> HitBox(Vector3 origin, Vector3 direction, Vector3 half)
{
    float enter = 0, leave = std::numeric_limits<float>::max();
    for (int axis = 0; axis < 3; ++axis)
    {
        if (std::abs(direction[axis]) < 1e-9f)
        {
            if (std::abs(origin[axis]) > half[axis])
                return {};
            continue;
        }
        const float first = (-half[axis] - origin[axis]) / direction[axis], second = (half[axis] - origin[axis]) / direction[axis];
        enter = std::max(enter, std::min(first, second));
        leave = std::min(leave, std::max(first, second));
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

// `halfCylinder` is half the length of the capsule's cylinder, without the rounded ends.
std::optional<float> HitCapsule(Vector3 origin, Vector3 direction, float radius, float halfCylinder)
{
    std::optional<float> nearest;
    for (const float end : {-halfCylinder, halfCylinder})
        if (const std::optional<float> hit = HitBall(origin - Vector3(0, end, 0), direction, radius); hit && (!nearest || *hit < *nearest))
            nearest = hit;

    const Vector3 flat(direction.x, 0, direction.z);
    const float speed = glm::length(flat);
    const std::optional<float> side = speed > 1e-6f ? HitBall({origin.x, 0, origin.z}, flat / speed, radius) : std::nullopt;
    if (side && std::abs(origin.y + direction.y * *side / speed) <= halfCylinder && (!nearest || *side / speed < *nearest))
        nearest = *side / speed;
    return nearest;
}

// Returns half the length of a capsule's cylinder. A ball is treated as a capsule without a cylinder.
float HalfCylinder(const Solid& solid)
{
    return solid.shape == SolidShape::Capsule ? std::max(0.0f, solid.half.y - solid.half.x) : 0;
}
}

float Solid::BoundingRadius() const
{
    return shape == SolidShape::Box ? glm::length(half) : half.x + HalfCylinder(*this);
}

std::optional<float> Solid::DistanceAlong(const Ray& ray) const
{
    const Vector3 offset = ray.origin - centre;
    if (!HitBall(offset, ray.direction, BoundingRadius()))
        return {};

    // Multiplying in this order, vector times matrix, rotates from world space into the solid's local space.
    const Vector3 origin = offset * axes, direction = ray.direction * axes;
    if (shape == SolidShape::Box)
        return HitBox(origin, direction, half);
    return HitCapsule(origin, direction, half.x, HalfCylinder(*this));
}

Vector3 Solid::NearestPoint(Vector3 point) const
{
    const Vector3 local = (point - centre) * axes;
    if (shape == SolidShape::Box)
        return centre + axes * glm::clamp(local, -half, half);

    const Vector3 core(0, glm::clamp(local.y, -HalfCylinder(*this), HalfCylinder(*this)), 0);
    const float distance = glm::distance(local, core);
    return distance <= half.x ? point : centre + axes * (core + (local - core) * (half.x / distance));
}

// Finds out whether the solids touch by alternating between them: each step finds the point of one solid that is nearest to the last point
// found on the other. If the solids touch, these points get closer and closer until they meet. Otherwise, they end up where the solids are
// closest to each other.
bool Solid::Touches(const Solid& other) const
{
    if (glm::distance(centre, other.centre) > BoundingRadius() + other.BoundingRadius())
        return false;

    Vector3 point = other.centre;
    for (int step = 0; step < 16; ++step)
    {
        const Vector3 here = NearestPoint(point), there = other.NearestPoint(here);
        if (glm::distance(here, there) < 1e-3f)
            return true;
        point = there;
    }
    return false;
}
