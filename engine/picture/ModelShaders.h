#pragma once

#include "engine/picture/Graphics.h"

// How models are drawn: as they are, or as a kind of their own, "DISSOLVING", "WATER" or "SHADOW".
struct ModelShaders
{
    Shader still, skinned;

    explicit ModelShaders(std::string_view kind);
};
