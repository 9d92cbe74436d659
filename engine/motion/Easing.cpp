#include "engine/motion/Easing.h"

#include "engine/layout/Value.h"

namespace
{
float OutBounce(float progress)
{
    constexpr float height = 7.5625f, step = 2.75f;
    if (progress < 1 / step)
        return height * progress * progress;
    if (progress < 2 / step)
        return height * (progress - 1.5f / step) * (progress - 1.5f / step) + 0.75f;
    if (progress < 2.5f / step)
        return height * (progress - 2.25f / step) * (progress - 2.25f / step) + 0.9375f;
    return height * (progress - 2.625f / step) * (progress - 2.625f / step) + 0.984375f;
}

float Squared(float value)
{
    return value * value;
}

// Each family is told by its In form; the others mirror it.
float In(int family, float progress)
{
    constexpr float pi = glm::pi<float>(), overshoot = 1.70158f;
    switch (family)
    {
    case 0:
        return 1 - std::cos(progress * pi / 2);
    case 1:
        return progress * progress;
    case 2:
        return progress * progress * progress;
    case 3:
        return Squared(progress * progress);
    case 4:
        return Squared(progress * progress) * progress;
    case 5:
        return progress <= 0 ? 0 : std::exp2(10 * progress - 10);
    case 6:
        return 1 - std::sqrt(std::max(0.0f, 1 - progress * progress));
    case 7:
        return progress * progress * ((overshoot + 1) * progress - overshoot);
    case 8:
        return progress <= 0 || progress >= 1 ? progress : -std::exp2(10 * progress - 10) * std::sin((progress * 10 - 10.75f) * pi / 1.5f);
    default:
        return 1 - OutBounce(1 - progress);
    }
}
}

float Ease(Easing easing, float progress)
{
    if (easing == Easing::Linear)
        return progress;

    const int index = static_cast<int>(easing) - 1;
    const int family = index / 3;
    switch (index % 3)
    {
    case 0:
        return In(family, progress);
    case 1:
        return 1 - In(family, 1 - progress);
    default:
        return progress < 0.5f ? In(family, progress * 2) / 2 : 1 - In(family, 2 - progress * 2) / 2;
    }
}

float Curve::At(float time) const
{
    const auto next = std::ranges::upper_bound(_keys, time, {}, &Key::time);
    if (_keys.empty())
        return 0;
    if (next == _keys.begin())
        return next->value;
    const Key& from = next[-1];
    if (next == _keys.end())
        return from.value;

    const float length = next->time - from.time, share = (time - from.time) / length;
    const float left = 1 - share;
    return (1 + 2 * share) * left * left * from.value + share * left * left * length * from.slopeAfter +
           share * share * (3 - 2 * share) * next->value - share * share * left * length * next->slopeBefore;
}

bool ParseValue(std::string_view text, Curve& curve)
{
    std::vector<std::string> parts;
    if (!ParseValue(text, parts))
        return false;

    std::vector<Curve::Key> keys;
    for (const std::string& part : parts)
    {
        Vector2 key;
        Vector4 keyWithSlopes(0);
        if (ParseValue(part, key))
            keys.push_back({key.x, key.y});
        else if (ParseValue(part, keyWithSlopes))
            keys.push_back({keyWithSlopes.x, keyWithSlopes.y, keyWithSlopes.z, keyWithSlopes.w});
        else
            return false;
    }
    curve = Curve(std::move(keys));
    return std::ranges::is_sorted(curve.Keys(), {}, &Curve::Key::time);
}
