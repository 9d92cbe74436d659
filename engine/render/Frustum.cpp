/*
 * Turns a view-projection matrix into six planes that face inwards, and tests spheres by their
 * distance from each.
 */
#include "engine/render/Frustum.h"

Frustum::Frustum(const Matrix4& viewProjection)
{
    const Matrix4 rows = glm::transpose(viewProjection);
    for (int axis = 0; axis < 3; ++axis)
    {
        _planes[axis * 2] = rows[3] + rows[axis];
        _planes[axis * 2 + 1] = rows[3] - rows[axis];
    }
    // Without unit normals, the dot products wouldn't be distances comparable to a radius.
    for (Vector4& plane : _planes)
        plane /= glm::length(Vector3(plane));
}

// Enlarges the part to fill clip space: with centre 0.75 and size 0.5, x = 0.5 moves to 0.
Frustum::Frustum(const Matrix4& viewProjection, const Rect& part)
    : Frustum(glm::scale(Matrix4(1), Vector3(1.0f / part.Size(), 1)) * glm::translate(Matrix4(1), Vector3(1.0f - part.Centre() * 2.0f, 0)) *
              viewProjection)
{
}

bool Frustum::Intersects(Vector3 centre, float radius) const
{
    return std::ranges::all_of(_planes, [&](const Vector4& plane) { return glm::dot(plane, Vector4(centre, 1)) > -radius; });
}

bool Frustum::Contains(Vector3 centre, float radius) const
{
    return std::ranges::all_of(_planes, [&](const Vector4& plane) { return glm::dot(plane, Vector4(centre, 1)) > radius; });
}
