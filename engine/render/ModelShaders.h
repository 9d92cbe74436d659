#pragma once

#include "engine/render/Graphics.h"

// How models are drawn: as they are, or as a kind of their own, "DISSOLVING", "WATER" or "SHADOW".
class ModelShaders
{
public:
    explicit ModelShaders(std::string_view kind) : _kind(kind) {}

    Shader& For(bool hasBones);    // made when it is first asked for

private:
    std::string_view _kind;
    Shader _still, _skinned;
};
