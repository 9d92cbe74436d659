#pragma once

#include "engine/base/Enum.h"

// The standard easing functions, which control how a motion speeds up and slows down. "In" easings start slowly, "Out" easings end slowly,
// and "InOut" easings do both.
ENUM(Easing, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart,
     InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InBack, OutBack, InOutBack, InElastic,
     OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce)

// Returns the eased progress. `progress` and the result both go from 0 to 1, but the result may leave this range on the way, for example
// with OutBack.
float Ease(Easing easing, float progress);

// A smooth curve through a list of keys. The slope at a key is 0 unless you specify it. Before the first key and after the last, the curve
// is constant.
//
//     const Curve pop{{0, 0}, {0.4f, 1.14f}, {0.7f, 0.92f}, {1, 1}};
class Curve
{
public:
    static constexpr std::string_view Expected = "the time and value of each key, sorted by time, such as 0 0, 0.4 1.2, 1 1";

    struct Key
    {
        float time = 0;
        float value = 0;
        float slopeBefore = 0;    // the curve's slope just before the key: change in value per unit of time
        float slopeAfter = 0;     // the curve's slope just after the key
    };

    Curve() = default;

    Curve(std::initializer_list<Key> keys) : _keys(keys) {}

    explicit Curve(std::vector<Key> keys) : _keys(std::move(keys)) {}

    float At(float time) const;    // the curve's value; 0 if it has no keys

    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;    // sorted by time
};

// Parses a curve such as "0 0, 0.4 1.14, 0.7 0.92, 1 1": the time and value of each key, optionally followed by both slopes. Returns false
// if the text is invalid or the keys aren't sorted by time.
bool ParseValue(std::string_view text, Curve& curve);
