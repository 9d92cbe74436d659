#pragma once

#include "engine/Std.h"

// A smooth path through the world, made of cubic Bezier curves. `ratio` is a distance along the path, as a fraction of its length.
class BezierPath
{
public:
    // `points` holds a point on the path, two control points, the next point on the path, two control points, and so on.
    explicit BezierPath(std::vector<Vector3> points);

    float Length() const { return _lengths.back(); }

    Vector3 At(float ratio) const;             // 0 is the start of the path, 1 the end; other values are clamped
    Vector3 DirectionAt(float ratio) const;    // a unit vector

private:
    static constexpr int StepsPerCurve = 64;    // a curve is measured as this many straight lines

    struct CurvePoint
    {
        size_t curve;
        float t;    // the Bezier parameter, 0 to 1
    };

    CurvePoint Find(float ratio) const;
    Vector3 PositionOf(CurvePoint point) const;

    std::vector<Vector3> _points;
    std::vector<float> _lengths;    // distance along the path at the end of each step, starting with 0
};
