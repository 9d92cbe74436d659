#pragma once

#include "engine/base/Rect.h"

// A view frustum: the space that a camera sees, enclosed by six planes.
class Frustum
{
public:
    explicit Frustum(const Matrix4& viewProjection);
    Frustum(const Matrix4& viewProjection, const Rect& part);    // covers only this part of the image, in coordinates from 0 to 1

    // Return whether a sphere is inside.
    bool Intersects(Vector3 centre, float radius) const;    // at least partly
    bool Contains(Vector3 centre, float radius) const;      // completely

private:
    std::array<Vector4, 6> _planes;    // dot(plane, Vector4(point, 1)) is the point's distance from the plane in metres, positive inside
};
