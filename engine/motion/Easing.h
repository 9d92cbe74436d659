#pragma once

#include "engine/base/Enum.h"

// How a motion speeds up and slows down between 0 and 1. In starts softly, Out ends softly; Back overshoots.
ENUM(Easing, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart,
     InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InBack, OutBack, InOutBack, InElastic,
     OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce)

float Ease(Easing easing, float progress);

// A curve through keys. Before the first and after the last one it stays level.
//
//     const Curve pop{{0, 0}, {0.4f, 1.14f}, {0.7f, 0.92f}, {1, 1}};
class Curve
{
public:
    struct Key
    {
        float time = 0;
        float value = 0;
        float slopeBefore = 0;    // value for one of time, where the curve comes in
        float slopeAfter = 0;     // and where it goes on
    };

    Curve() = default;

    Curve(std::initializer_list<Key> keys) : _keys(keys) {}

    explicit Curve(std::vector<Key> keys) : _keys(std::move(keys)) {}

    float At(float time) const;

    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;    // by time
};

// "0 0, 0.4 1.14, 0.7 0.92, 1 1": time and value of each key, and its slopes where it has any.
bool ParseValue(std::string_view text, Curve& curve);
