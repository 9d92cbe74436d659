#include "engine/motion/BezierPath.h"

BezierPath::BezierPath(std::vector<Vector3> points) : _points(std::move(points)), _lengths{0}
{
    // Fill in missing points, so that there is always at least one complete curve.
    if (_points.empty())
        _points.emplace_back(0);
    while (_points.size() % 3 != 1 || _points.size() < 4)
        _points.push_back(_points.back());

    Vector3 last = _points[0];
    for (size_t curve = 0; curve < _points.size() / 3; ++curve)
        for (int step = 1; step <= StepsPerCurve; ++step)
        {
            const Vector3 point = PositionOf({curve, static_cast<float>(step) / StepsPerCurve});
            _lengths.push_back(_lengths.back() + glm::distance(last, point));
            last = point;
        }
}

Vector3 BezierPath::At(float ratio) const
{
    if (ratio <= 0)
        return _points.front();
    if (ratio >= 1)
        return _points.back();
    return PositionOf(Find(ratio));
}

Vector3 BezierPath::DirectionAt(float ratio) const
{
    const Vector3 offset = At(std::min(ratio + 0.001f, 1.0f)) - At(std::max(ratio - 0.001f, 0.0f));
    const float length = glm::length(offset);
    return length > 0 ? offset / length : Vector3(0, 0, 1);
}

BezierPath::CurvePoint BezierPath::Find(float ratio) const
{
    const float length = ratio * Length();
    const auto next = std::ranges::upper_bound(_lengths.begin() + 1, _lengths.end() - 1, length);
    const auto step = static_cast<size_t>(next - _lengths.begin()) - 1;
    const float stepLength = next[0] - next[-1];
    const float fraction = stepLength > 0 ? (length - next[-1]) / stepLength : 0;
    return {step / StepsPerCurve, (static_cast<float>(step % StepsPerCurve) + fraction) / StepsPerCurve};
}

Vector3 BezierPath::PositionOf(CurvePoint point) const
{
    const Vector3* controls = &_points[point.curve * 3];
    const float t = point.t, s = 1 - t;
    return s * s * s * controls[0] + 3 * s * s * t * controls[1] + 3 * s * t * t * controls[2] + t * t * t * controls[3];
}
