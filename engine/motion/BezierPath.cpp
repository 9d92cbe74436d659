#include "engine/motion/BezierPath.h"

BezierPath::BezierPath(std::vector<Vector3> points) : _points(std::move(points)), _lengths{0}
{
    if (_points.empty())
        _points.emplace_back(0);
    while (_points.size() % 3 != 1 || _points.size() < 4)
        _points.push_back(_points.back());

    Vector3 last = _points[0];
    for (size_t piece = 0; piece < _points.size() / 3; ++piece)
        for (int step = 1; step <= StepsPerPiece; ++step)
        {
            const Vector3 point = PointOf({piece, static_cast<float>(step) / StepsPerPiece});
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
    return PointOf(Find(ratio));
}

Vector3 BezierPath::DirectionAt(float ratio) const
{
    const Vector3 way = At(std::min(ratio + 0.001f, 1.0f)) - At(std::max(ratio - 0.001f, 0.0f));
    const float length = glm::length(way);
    return length > 0 ? way / length : Vector3(0, 0, 1);
}

BezierPath::Place BezierPath::Find(float ratio) const
{
    const float length = ratio * Length();
    const auto next = std::ranges::upper_bound(_lengths.begin() + 1, _lengths.end() - 1, length);
    const auto step = static_cast<size_t>(next - _lengths.begin()) - 1;
    const float stepLength = next[0] - next[-1];
    const float share = stepLength > 0 ? (length - next[-1]) / stepLength : 0;
    return {step / StepsPerPiece, (static_cast<float>(step % StepsPerPiece) + share) / StepsPerPiece};
}

Vector3 BezierPath::PointOf(Place place) const
{
    const Vector3* point = &_points[place.piece * 3];
    const float on = place.share, left = 1 - on;
    return left * left * left * point[0] + 3 * left * left * on * point[1] + 3 * left * on * on * point[2] + on * on * on * point[3];
}
