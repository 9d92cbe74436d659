#include "engine/motion/Easing.h"

#include "engine/base/Value.h"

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

// Returns the eased progress for an In easing, such as InSine. EaseAs derives OutSine and InOutSine from it.
template <Easing Family>
float In(float progress)
{
    constexpr float pi = glm::pi<float>(), overshoot = 1.70158f;
    if constexpr (Family == Easing::InSine)
        return 1 - std::cos(progress * pi / 2);
    else if constexpr (Family == Easing::InQuad)
        return progress * progress;
    else if constexpr (Family == Easing::InCubic)
        return progress * progress * progress;
    else if constexpr (Family == Easing::InQuart)
        return Squared(progress * progress);
    else if constexpr (Family == Easing::InQuint)
        return Squared(progress * progress) * progress;
    else if constexpr (Family == Easing::InExpo)
        return progress <= 0 ? 0 : std::exp2(10 * progress - 10);
    else if constexpr (Family == Easing::InCirc)
        return 1 - std::sqrt(std::max(0.0f, 1 - progress * progress));
    else if constexpr (Family == Easing::InBack)
        return progress * progress * ((overshoot + 1) * progress - overshoot);
    else if constexpr (Family == Easing::InElastic)
        return progress <= 0 || progress >= 1 ? progress : -std::exp2(10 * progress - 10) * std::sin((progress * 10 - 10.75f) * pi / 1.5f);
    else
        return 1 - OutBounce(1 - progress);
}

// Returns the eased progress for the easing with this index in the enum. After Linear, the enum lists each family as In, Out, InOut.
template <int Index>
float EaseAs(float progress)
{
    constexpr auto family = static_cast<Easing>(Index - (Index + 2) % 3);
    if constexpr (Index == 0)
        return progress;
    else if constexpr (Index % 3 == 1)
        return In<family>(progress);
    else if constexpr (Index % 3 == 2)
        return 1 - In<family>(1 - progress);
    else
        return progress < 0.5f ? In<family>(progress * 2) / 2 : 1 - In<family>(2 - progress * 2) / 2;
}

constexpr auto easings = []<size_t... Index>(std::index_sequence<Index...>)
{ return std::array{EaseAs<Index>...}; }(std::make_index_sequence<static_cast<size_t>(Easing::InOutBounce) + 1>());
}

float Ease(Easing easing, float progress)
{
    return easings[static_cast<size_t>(easing)](progress);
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

    // Cubic Hermite interpolation between the two keys.
    const float length = next->time - from.time, t = (time - from.time) / length;
    const float s = 1 - t;
    return (1 + 2 * t) * s * s * from.value + t * s * s * length * from.slopeAfter + t * t * (3 - 2 * t) * next->value -
           t * t * s * length * next->slopeBefore;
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
