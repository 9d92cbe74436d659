#pragma once

#include "engine/picture/SpriteData.h"

// All sprites of the game, by name.
class Sprites
{
public:
    static const SpriteData* Find(std::string_view sprite);                // nothing when there is none
    static std::vector<std::string> NamesWith(std::string_view prefix);    // sorted
};
