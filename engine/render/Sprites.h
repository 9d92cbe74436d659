#pragma once

#include "engine/render/SpriteData.h"

// All sprites of the game, by name.
class Sprites
{
public:
    static const SpriteData* Find(std::string_view sprite);                // returns nullptr if no sprite has this name
    static std::vector<std::string> NamesWith(std::string_view prefix);    // returns all names that start with `prefix`, sorted

    // Returns the sprite's large or small image, with its margin: RGBA with premultiplied alpha, top row first.
    // Nothing is cached, so each call reads the file again.
    static std::vector<glm::u8vec4> PixelsOf(const SpriteData& sprite, bool isLarge);
};
