#pragma once

#include "engine/Std.h"

// A colour as it is painted, 0 to 1 each.
struct Colour
{
    float red = 1, green = 1, blue = 1, alpha = 1;

    static constexpr Colour Clear() { return {1, 1, 1, 0}; }

    // One of content/styles by its name, as "ink" or "card"; else as "#3B3557", with alpha as "#3B355780". White when it is neither.
    static Colour Of(std::string_view text);

    Colour WithAlpha(float newAlpha) const { return {red, green, blue, newAlpha}; }

    Colour Darker(float share) const { return {red * share, green * share, blue * share, alpha}; }

    Colour operator*(const Colour& other) const { return {red * other.red, green * other.green, blue * other.blue, alpha * other.alpha}; }

    bool operator==(const Colour&) const = default;
};

Colour Mix(const Colour& from, const Colour& to, float share);

bool ParseValue(std::string_view text, Colour& value);
