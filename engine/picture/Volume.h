#pragma once

#include "engine/Std.h"

// What lies between six planes: all that a camera sees.
class Volume
{
public:
    explicit Volume(const Matrix4& toPicture);

    bool Touches(Vector3 middle, float radius) const;

private:
    std::array<Vector4, 6> _planes;
};
