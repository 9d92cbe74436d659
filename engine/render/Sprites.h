#pragma once

#include "engine/render/SpriteData.h"

// All sprites of the game, by name.
class Sprites
{
public:
    static const SpriteData* Find(std::string_view sprite);                // nothing when there is none
    static std::vector<std::string> NamesWith(std::string_view prefix);    // sorted

    // Red, green, blue, alpha; colours already multiplied by alpha; rows from the top. Read anew each time: ask once.
    static std::vector<glm::u8vec4> PixelsOf(const SpriteData& sprite, bool isLarge);
};
