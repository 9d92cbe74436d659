#include "game/world/MakeLoopPath.h"

bool ParseValue(std::string_view text, PathCorner& value)
{
    Vector4 numbers(0);
    const bool isRead = ParseValue(text, numbers);
    value = {Vector3(numbers), numbers.w};
    return isRead;
}

BezierPath MakeLoopPath(const std::vector<PathCorner>& corners)
{
    constexpr float circle = 0.5523f;    // places the control points so that a cubic Bézier curve approximates a quarter circle
    const size_t count = corners.size();
    const auto place = [&](size_t index) { return corners[index % count].place; };
    const auto bend = [&](size_t index, size_t towards)    // where the curve at corner `index` meets the straight line to corner `towards`
    { return place(index) + glm::normalize(place(towards) - place(index)) * corners[index % count].bend; };

    std::vector<Vector3> points{bend(0, 1)};
    for (size_t index = 1; index <= count; ++index)
    {
        const Vector3 last = points.back(), into = bend(index, index - 1), out = bend(index, index + 1);
        points.insert(points.end(), {glm::mix(last, into, 1 / 3.0f), glm::mix(last, into, 2 / 3.0f), into});
        points.insert(points.end(), {glm::mix(into, place(index), circle), glm::mix(out, place(index), circle), out});
    }
    return BezierPath(std::move(points));
}
