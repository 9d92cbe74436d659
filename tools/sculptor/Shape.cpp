/*
 * Measures signed distances to rounded shapes and merges them into one surface, which lies where
 * the distance is zero. Place() gathers a shape's transforms; Finish() then derives the inverse
 * transform, scale and bounds that the distance functions rely on. Shape::Distance() carries a
 * point into the shape's own space, measures there and scales the result back. DistanceField folds
 * its shapes in list order into a running distance and uses their bounds to skip distant ones.
 */
#include "tools/sculptor/Shape.h"

namespace
{
// An estimate that is exact for equal radii: with radii of 2 and a point 3 from the centre, near
// is 1.5 and the result 1.5 * 0.5 / 0.75 = 1. At the centre the divisor is zero, hence the early
// return.
float DistanceToBall(Vector3 point, Vector3 radii)
{
    const float near = glm::length(point / radii);
    if (near < 1e-4f)
        return -glm::compMin(radii);
    return near * (near - 1) / glm::length(point / (radii * radii));
}

// A limb is a cone with a ball at each end.
float DistanceToLimb(Vector3 point, Vector3 from, Vector3 to, Vector2 radii)
{
    const Vector3 axis = to - from, offset = point - from;
    const float length2 = glm::dot(axis, axis), difference = radii.x - radii.y;
    const float slope = length2 - difference * difference;
    // One ball holds the other, so the larger ball is the whole shape. This also catches ends that
    // coincide, which would divide by zero below.
    if (slope <= 0)
        return difference > 0 ? glm::length(offset) - radii.x : glm::length(point - to) - radii.y;

    const float along = glm::dot(offset, axis), beyond = along - length2;
    const Vector3 aside = offset * length2 - axis * along;
    const float aside2 = glm::dot(aside, aside), along2 = along * along * length2, beyond2 = beyond * beyond * length2;
    const float edge = glm::sign(difference) * difference * difference * aside2;
    if (glm::sign(beyond) * slope * beyond2 > edge)
        return std::sqrt(aside2 + beyond2) / length2 - radii.y;
    if (glm::sign(along) * slope * along2 < edge)
        return std::sqrt(aside2 + along2) / length2 - radii.x;
    return (std::sqrt(aside2 * slope / length2) + along * difference) / length2 - radii.x;
}

template <class Vector>
float DistanceToBox(Vector point, Vector half)
{
    const Vector beyond = glm::abs(point) - half;
    return glm::length(glm::max(beyond, Vector(0))) + std::min(glm::compMax(beyond), 0.0f);
}

// Takes the size from the nearest edge and the sign from counting crossings. Starting at the last
// corner closes the polygon, so the outline needs at least one point.
float DistanceToOutline(Vector2 point, const std::vector<Vector2>& outline)
{
    float nearest = std::numeric_limits<float>::max();
    bool isInside = false;
    Vector2 before = outline.back();
    for (const Vector2& corner : outline)
    {
        const Vector2 edge = before - corner, offset = point - corner;
        const float length2 = glm::dot(edge, edge);
        const float along = length2 > 0 ? std::clamp(glm::dot(offset, edge) / length2, 0.0f, 1.0f) : 0;
        const Vector2 away = offset - edge * along;
        nearest = std::min(nearest, glm::dot(away, away));
        // A ray towards positive x flips the state at each edge it crosses. The first test fails
        // for a level edge, so the division never meets an edge.y of zero.
        if ((corner.y > point.y) != (before.y > point.y) && point.x < edge.x * offset.y / edge.y + corner.x)
            isInside = !isInside;
        before = corner;
    }
    return isInside ? -std::sqrt(nearest) : std::sqrt(nearest);
}

// Gives a flat shape a thickness: combines the distance to its outline with the distance to its flat sides.
float Thicken(float flat, float upright)
{
    // Inside both, the nearer limit counts; outside both, the distances are the legs of a right
    // triangle: 3 and 4 give 5.
    return std::min(std::max(flat, upright), 0.0f) + glm::length(glm::max(Vector2(flat, upright), Vector2(0)));
}
}

glm::mat4x3 Combine(const glm::mat4x3& outer, const glm::mat4x3& inner)
{
    const glm::mat3 axes = glm::mat3(outer) * glm::mat3(inner);
    return {axes[0], axes[1], axes[2], outer * Vector4(inner[3], 1)};
}

void Shape::Place(const glm::mat4x3& place)
{
    _place = Combine(place, _place);
}

void Shape::Finish()
{
    // One axis is enough because the scale is uniform.
    _scale = glm::length(_place[0]);
    const glm::mat3 axes = glm::inverse(glm::mat3(_place));
    _inverse = {axes[0], axes[1], axes[2], -(axes * _place[3])};

    Vector3 centre = first, half = second;
    float thinnest = 0;
    switch (kind)
    {
    case Kind::Ball:
        thinnest = glm::compMin(second);
        break;
    case Kind::Limb:
    {
        const Vector3 least = glm::min(first - radii.x, second - radii.y), most = glm::max(first + radii.x, second + radii.y);
        centre = (least + most) * 0.5f;
        half = (most - least) * 0.5f;
        thinnest = glm::compMin(radii);
        break;
    }
    case Kind::Box:
    case Kind::Pad:
        thinnest = std::max(corner * 1.2f, glm::compMin(second) * 0.35f);
        break;
    case Kind::Ring:
        half = {radii.x + radii.y, radii.y, radii.x + radii.y};
        thinnest = radii.y;
        break;
    case Kind::Turned:
    case Kind::Plate:
    {
        Vector2 least(1e6f), most(-1e6f);
        for (const Vector2& point : outline)
        {
            // LocalDistance() subtracts the corner, which pushes the surface out beyond the
            // outline. Box and Pad shrink by the corner first, so they need no such margin.
            least = glm::min(least, point - corner);
            most = glm::max(most, point + corner);
        }
        const Vector2 middle = (least + most) * 0.5f, size = (most - least) * 0.5f;
        centre += Vector3(middle, 0);
        half = {size, kind == Kind::Plate ? radii.x + corner : size.x};
        // The outline's radius reaches the middle of each flat side, so the edges between the
        // sides lie further out: 1.41 times as far for 4 sides.
        if (sides > 0)
            half.x = half.z = half.x / std::cos(glm::pi<float>() / static_cast<float>(sides));
        thinnest = std::max(corner * 1.5f, glm::compMin(size) * 0.25f);
        break;
    }
    }
    _centre = _place * Vector4(centre, 1);
    // Summing the absolute axes gives the upright box around the turned one.
    _halfSize = glm::abs(_place[0]) * half.x + glm::abs(_place[1]) * half.y + glm::abs(_place[2]) * half.z;
    _reach = glm::length(half) * _scale;
    _thinnest = thinnest * _scale;
}

float Shape::Distance(Vector3 point) const
{
    return LocalDistance(_inverse * Vector4(point, 1)) * _scale;
}

float Shape::LocalDistance(Vector3 point) const
{
    switch (kind)
    {
    case Kind::Ball:
        return DistanceToBall(point - first, second);
    case Kind::Limb:
        return DistanceToLimb(point, first, second, radii);
    case Kind::Box:
        return DistanceToBox(point - first, second - corner) - corner;
    case Kind::Ring:
    {
        const Vector3 offset = point - first;
        return glm::length(Vector2(glm::length(Vector2(offset.x, offset.z)) - radii.x, offset.y)) - radii.y;
    }
    case Kind::Turned:
    {
        const Vector3 offset = point - first;
        float radius = glm::length(Vector2(offset.x, offset.z));
        if (sides > 0)
        {
            const float side = 2 * glm::pi<float>() / static_cast<float>(sides);
            const float angle = std::atan2(offset.x, offset.z);
            // Folds the angle onto the nearest flat side, then projects the radius onto the
            // direction which that side faces. With 4 sides, 100 degrees becomes 10.
            radius *= std::cos(angle - side * std::round(angle / side));
        }
        return DistanceToOutline({radius, offset.y}, outline) - corner;
    }
    case Kind::Plate:
    {
        const Vector3 offset = point - first;
        return Thicken(DistanceToOutline({offset.x, offset.y}, outline), std::abs(offset.z) - radii.x) - corner;
    }
    case Kind::Pad:
    {
        const Vector3 offset = point - first;
        const Vector2 flat = glm::abs(Vector2(offset.x, offset.z)) / Vector2(second.x, second.z);
        // Zero on the rounded outline and -1 at the centre; the shorter half size turns it into an
        // approximate length.
        const float edge = std::pow(std::pow(flat.x, 4.0f) + std::pow(flat.y, 4.0f), 0.25f) - 1;
        return Thicken(edge * std::min(second.x, second.z) + corner, std::abs(offset.y) - second.y + corner) - corner;
    }
    }
    return 0;
}

float DistanceField::Distance(Vector3 point) const
{
    // Stands for empty space: an empty list returns it, and a Cut or Keep before the first Add
    // leaves it unchanged.
    float distance = 1e6f;
    for (const Shape& shape : shapes)
    {
        // Skip shapes that are too far away to affect the distance, even by blending.
        const float atLeast = glm::length(point - shape.Centre()) - shape.Reach();
        // A Keep shape is never skipped, because it removes what is far away from it.
        if (shape.use == Shape::Use::Add ? atLeast > distance + shape.blend
                                         : shape.use == Shape::Use::Cut && atLeast > shape.blend - distance)
            continue;

        const float own = shape.use == Shape::Use::Cut ? -shape.Distance(point) : shape.Distance(point);
        const float melt = shape.blend > 0 ? std::max(shape.blend - std::abs(distance - own), 0.0f) : 0;
        // Two equal distances with a blend of 0.04 give 0.04 * 0.04 / 0.16 = 0.01, a quarter of
        // the blend, which is the largest shift.
        const float soft = melt > 0 ? melt * melt / (4 * shape.blend) : 0;
        distance = shape.use == Shape::Use::Add ? std::min(distance, own) - soft : std::max(distance, own) + soft;
    }
    return distance;
}

Vector3 DistanceField::Gradient(Vector3 point, float step) const
{
    // Four samples, at every other corner of a cube, are enough. Central differences along the axes would take six.
    static constexpr std::array corners{Vector3(1, -1, -1), Vector3(-1, -1, 1), Vector3(-1, 1, -1), Vector3(1, 1, 1)};
    Vector3 sum{0};
    for (const Vector3& corner : corners)
        sum += corner * Distance(point + corner * step);
    // The corners sum to zero, so a constant distance cancels out, and each axis gathers 4 * step
    // times its slope. The result isn't normalised.
    return sum / (4 * step);
}

std::pair<Vector3, Vector3> DistanceField::Bounds() const
{
    // Cut and Keep only take away, so Add shapes alone set the box. The margin is the most that
    // one blend takes off the distance. Without an Add shape, the minimum stays above the maximum.
    Vector3 least(1e6f), most(-1e6f);
    for (const Shape& shape : shapes)
        if (shape.use == Shape::Use::Add)
        {
            least = glm::min(least, shape.Centre() - shape.HalfSize() - shape.blend * 0.25f);
            most = glm::max(most, shape.Centre() + shape.HalfSize() + shape.blend * 0.25f);
        }
    return {least, most};
}

// Needs at least one shape. On a tie the earlier shape wins, and without an Add shape the first
// one's bones are returned.
const std::vector<int>& DistanceField::BonesAt(Vector3 point) const
{
    const Shape* nearest = &shapes[0];
    float distance = 1e6f;
    for (const Shape& shape : shapes)
        if (const float here = shape.use == Shape::Use::Add ? shape.Distance(point) : 1e6f; here < distance)
        {
            distance = here;
            nearest = &shape;
        }
    return nearest->bones;
}
