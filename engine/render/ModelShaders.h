#pragma once

#include "engine/render/Graphics.h"

// The shaders for one kind of model: "" for ordinary models, "DISSOLVING" or "WATER". The kind "SHADOW" draws all models into the shadow
// map.
class ModelShaders
{
public:
    explicit ModelShaders(std::string_view kind) : _kind(kind) {}

    Shader& For(bool hasBones);    // returns the shader for models with or without bones; compiles it on first use

private:
    std::string_view _kind;
    Shader _rigid, _skinned;    // for models without and with bones
};
