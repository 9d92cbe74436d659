#include "engine/layout/Colour.h"

#include "engine/layout/Styles.h"

#include <charconv>

Colour Colour::Of(std::string_view text)
{
    Colour colour;
    ParseValue(text, colour);
    return colour;
}

Colour Mix(const Colour& from, const Colour& to, float share)
{
    return {std::lerp(from.red, to.red, share), std::lerp(from.green, to.green, share), std::lerp(from.blue, to.blue, share),
            std::lerp(from.alpha, to.alpha, share)};
}

bool ParseValue(std::string_view text, Colour& value)
{
    std::string named;
    if (!text.starts_with('#'))
    {
        named = Styles::ColourNamed(text);
        text = named;
    }
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9))
        return false;

    uint32_t bytes = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bytes, 16);
    if (error != std::errc() || end != text.data() + text.size())
        return false;
    if (text.size() == 7)
        bytes = bytes << 8 | 0xFF;
    value = {static_cast<float>(bytes >> 24) / 255, static_cast<float>(bytes >> 16 & 0xFF) / 255,
             static_cast<float>(bytes >> 8 & 0xFF) / 255, static_cast<float>(bytes & 0xFF) / 255};
    return true;
}
