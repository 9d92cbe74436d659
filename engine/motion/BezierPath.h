#pragma once

#include "engine/Std.h"

// A smooth way through the world, followed at an even speed.
class BezierPath
{
public:
    // A point, two that pull the line, the next point, two that pull, and so on.
    explicit BezierPath(std::vector<Vector3> points);

    float Length() const { return _lengths.back(); }

    Vector3 At(float ratio) const;             // 0 is the beginning, 1 the end
    Vector3 DirectionAt(float ratio) const;    // of length 1

private:
    static constexpr int StepsPerPiece = 64;

    struct Place
    {
        size_t piece;
        float share;    // of the piece, as its formula counts
    };

    Place Find(float ratio) const;
    Vector3 PointOf(Place place) const;

    std::vector<Vector3> _points;
    std::vector<float> _lengths;    // up to each step
};
