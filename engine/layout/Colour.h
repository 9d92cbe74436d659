#pragma once

#include "engine/Std.h"

// An sRGB colour with alpha. Each component ranges from 0 to 1.
struct Colour
{
    static constexpr std::string_view Expected = "a colour in content/styles, or a hex value such as #3B3557";

    float red = 1, green = 1, blue = 1, alpha = 1;

    static constexpr Colour Clear() { return {1, 1, 1, 0}; }    // fully transparent

    // Takes the name of a colour in content/styles ("ink", "card") or a hex value ("#3B3557", or "#3B355780" with alpha). Returns white if
    // the text is neither.
    static Colour Of(std::string_view text);

    Colour WithAlpha(float newAlpha) const { return {red, green, blue, newAlpha}; }

    // Returns the colour with a fraction of its brightness: 0 is black, 1 is the colour itself.
    Colour Darker(float brightness) const { return {red * brightness, green * brightness, blue * brightness, alpha}; }

    Colour operator*(const Colour& other) const { return {red * other.red, green * other.green, blue * other.blue, alpha * other.alpha}; }

    bool operator==(const Colour&) const = default;
};

// Blends two colours: returns `from` if `share` is 0, `to` if `share` is 1, and a mixture for values in between.
Colour Mix(const Colour& from, const Colour& to, float share);

bool ParseValue(std::string_view text, Colour& value);
