#include "tools/sculptor/Forms.h"

namespace
{
constexpr float circle = 2 * glm::pi<float>();

// Returns a smooth curve through all points, with four line segments from each point to the next.
template <class Point>
std::vector<Point> Smoothed(const std::vector<Point>& points, bool isClosed)
{
    const int count = static_cast<int>(points.size());
    const auto at = [&](int index) { return isClosed ? points[(index + count) % count] : points[std::clamp(index, 0, count - 1)]; };
    std::vector<Point> smooth;
    for (int index = 0; index < (isClosed ? count : count - 1); ++index)
        for (const float share : {0.0f, 0.25f, 0.5f, 0.75f})
            smooth.push_back(glm::catmullRom(at(index - 1), at(index), at(index + 1), at(index + 2), share));
    if (!isClosed)
        smooth.push_back(points.back());
    return smooth;
}

std::vector<Vector2> HeartOutline(float size)
{
    std::vector<Vector2> outline;
    for (int step = 0; step < 32; ++step)
    {
        const float angle = circle * static_cast<float>(step) / 32, wide = std::sin(angle);
        const float high = 13 * std::cos(angle) - 5 * std::cos(2 * angle) - 2 * std::cos(3 * angle) - std::cos(4 * angle);
        outline.push_back(Vector2(16 * wide * wide * wide, high + 2) * size / 16.0f);
    }
    return outline;
}

std::vector<Vector2> StarOutline(float outer, float inner, int points)
{
    std::vector<Vector2> outline;
    for (int step = 0; step < 2 * points; ++step)
    {
        const float angle = circle * static_cast<float>(step) / static_cast<float>(2 * points);
        outline.push_back(Vector2(std::sin(angle), std::cos(angle)) * (step % 2 == 0 ? outer : inner));
    }
    return outline;
}

std::vector<Vector2> ReadPairs(Words& words, size_t least)
{
    const std::vector<float> numbers = words.Numbers();
    if (numbers.size() % 2 != 0 || numbers.size() < 2 * least)
        words.Fail("expected at least " + std::to_string(least) + " pairs of numbers, found " + std::to_string(numbers.size()) +
                   " numbers");
    std::vector<Vector2> pairs;
    for (size_t index = 0; index < numbers.size(); index += 2)
        pairs.emplace_back(numbers[index], numbers[index + 1]);
    return pairs;
}

float NumberOr(Words& words, float otherwise)
{
    return words.IsNumber() ? words.Number() : otherwise;
}

void ReadBall(Words& words, Form& form)
{
    form.shape.kind = Shape::Kind::Ball;
    form.shape.second = Vector3(words.Number());
    if (words.IsNumber())
    {
        form.shape.second.y = words.Number();
        form.shape.second.z = words.Number();
    }
}

void ReadLimb(Words& words, Form& form)
{
    form.shape.kind = Shape::Kind::Limb;
    form.shape.second = words.Point();
    const float radius = words.Number();
    form.shape.radii = {radius, NumberOr(words, radius)};
}

void ReadBlock(Words& words, Form& form, Shape::Kind kind)
{
    form.shape.kind = kind;
    form.shape.second = words.Point();
    form.shape.corner = NumberOr(words, glm::compMin(form.shape.second) * 0.5f);
}

void ReadRing(Words& words, Form& form)
{
    form.shape.kind = Shape::Kind::Ring;
    form.shape.radii.x = words.Number();
    form.shape.radii.y = words.Number();
}

// A tube is a cylinder with rounded edges. If its ends have different radii, it is a truncated cone.
void ReadTube(Words& words, Form& form)
{
    const Vector3 axis = words.Point() - form.middle;
    const float length = glm::length(axis), radius = words.Number(), end = NumberOr(words, radius);
    const float corner = NumberOr(words, std::min({radius, end, length * 0.5f}) * 0.35f);
    form.profile = {{0, corner}, {radius - corner, corner}, {end - corner, length - corner}, {0, length - corner}};
    form.shape.kind = Shape::Kind::Turned;
    form.shape.corner = corner;
    form.shape.first = Vector3(0);
    const glm::mat3 axes = glm::mat3_cast(glm::rotation(Vector3(0, 1, 0), axis / length));
    form.shape.Place({axes[0], axes[1], axes[2], form.middle});
}

void ReadTurned(Words& words, Form& form)
{
    form.shape.kind = Shape::Kind::Turned;
    form.profile = ReadPairs(words, 2);
}

void ReadPlate(Words& words, Form& form)
{
    form.shape.kind = Shape::Kind::Plate;
    form.shape.radii.x = words.Number();
    form.shape.outline = ReadPairs(words, 3);
}

void ReadStar(Words& words, Form& form)
{
    form.shape.kind = Shape::Kind::Plate;
    const float outer = words.Number(), inner = words.Number();
    form.shape.radii.x = words.Number();
    form.shape.outline = StarOutline(outer, inner, static_cast<int>(NumberOr(words, 5)));
}

void ReadHeart(Words& words, Form& form)
{
    form.shape.kind = Shape::Kind::Plate;
    form.shape.outline = HeartOutline(words.Number());
    form.shape.radii.x = words.Number();
}

void ReadRope(Words& words, Form& form)
{
    form.rope.emplace_back(form.middle, words.Number());
    while (words.IsNumber())
    {
        const Vector3 point = words.Point();
        form.rope.emplace_back(point, words.Number());
    }
    if (form.rope.size() < 2)
        words.Fail("expected a rope with at least two points, each with x y z and a radius, found one point");
}

const std::map<std::string, std::function<void(Words&, Form&)>, std::less<>> readers{
    {"ball", ReadBall},
    {"limb", ReadLimb},
    {"box", [](Words& words, Form& form) { ReadBlock(words, form, Shape::Kind::Box); }},
    {"pad", [](Words& words, Form& form) { ReadBlock(words, form, Shape::Kind::Pad); }},
    {"ring", ReadRing},
    {"tube", ReadTube},
    {"turned", ReadTurned},
    {"plate", ReadPlate},
    {"star", ReadStar},
    {"heart", ReadHeart},
    {"rope", ReadRope},
};
}

glm::mat4x3 Turned(Vector3 degrees, Vector3 about)
{
    const Vector3 angles = glm::radians(degrees);
    const Quaternion turn = glm::angleAxis(angles.y, Vector3(0, 1, 0)) * glm::angleAxis(angles.x, Vector3(1, 0, 0)) *
                            glm::angleAxis(angles.z, Vector3(0, 0, 1));
    const glm::mat3 axes = glm::mat3_cast(turn);
    return {axes[0], axes[1], axes[2], about - axes * about};
}

bool Form::IsNext(const Words& words)
{
    return readers.contains(words.Peek()) && words.IsNumber(1);
}

Form Form::Read(Words& words)
{
    Form form;
    const auto& read = readers.at(words.Word());
    form.shape.first = form.middle = words.Point();
    read(words, form);
    return form;
}

bool Form::ReadModifier(Words& words)
{
    if (words.Take("k"))
        shape.blend = words.Number();
    else if (words.Take("corner"))
        shape.corner = words.Number();
    else if (words.Take("cut"))
        shape.use = Shape::Use::Cut;
    else if (words.Take("keep"))
        shape.use = Shape::Use::Keep;
    else if (words.Take("own"))
        shape.isOwn = true;
    else if (words.Take("soft"))
        isSoft = true;
    else if (words.Take("sides"))
        shape.sides = static_cast<int>(words.Number());
    else if (words.Take("turn"))
        shape.Place(Turned(words.Point(), middle));
    else
        return false;
    return true;
}

std::vector<Shape> Form::Shapes() const
{
    if (!rope.empty())
    {
        const std::vector<Vector4> points = isSoft ? Smoothed(rope, false) : rope;
        std::vector<Shape> links(points.size() - 1, shape);
        for (size_t index = 0; index < links.size(); ++index)
        {
            Shape& link = links[index];
            link.kind = Shape::Kind::Limb;
            link.first = points[index];
            link.second = points[index + 1];
            link.radii = {points[index].w, points[index + 1].w};
            if (index > 0 && link.use == Shape::Use::Add)
                link.blend = glm::compMin(link.radii);
        }
        return links;
    }

    Shape finished = shape;
    if (!profile.empty())    // a profile is only one half of the outline, so add its mirror image
    {
        finished.outline = isSoft ? Smoothed(profile, false) : profile;
        for (size_t index = finished.outline.size(); index-- > 0;)
            finished.outline.emplace_back(-finished.outline[index].x, finished.outline[index].y);
    }
    else if (isSoft)
        finished.outline = Smoothed(finished.outline, true);
    return {finished};
}
