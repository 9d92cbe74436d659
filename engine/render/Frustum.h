#pragma once

#include "engine/base/Rect.h"

// What lies between six planes: all that a camera sees.
class Frustum
{
public:
    explicit Frustum(const Matrix4& toPicture);
    Frustum(const Matrix4& toPicture, const Rect& part);    // of the picture, 0 to 1

    bool Intersects(Vector3 middle, float radius) const;
    bool Contains(Vector3 middle, float radius) const;    // the whole ball

private:
    std::array<Vector4, 6> _planes;
};
