#pragma once

#include "engine/picture/Graphics.h"
#include "engine/ui/Atlases.h"

// The atlases in the machine's memory, each brought there when something of it is first seen.
class AtlasTextures
{
public:
    static const Texture& Get(int atlas);
};
