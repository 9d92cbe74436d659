#pragma once

#include "engine/picture/AtlasData.h"

// All sprites of the game, by name.
class Atlases
{
public:
    struct Found
    {
        const SpriteData* sprite = nullptr;    // nothing when no atlas has it
        int atlas = 0;
    };

    static Found Find(std::string_view sprite);
    static const AtlasData& Get(int atlas);
    static int Count();
    static std::vector<std::string> NamesWith(std::string_view prefix);    // sorted
};
