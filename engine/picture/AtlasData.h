#pragma once

#include "engine/base/Binary.h"

// Sprites that were drawn into one texture: "sprites/interface.atlas". Sprite names are unique over all atlases.

struct SpriteData
{
    std::string Name;
    int X = 0, Y = 0, Width = 0, Height = 0;    // pixels in the atlas, from its upper left corner
    Vector4 Border{0};                          // left, top, right, bottom: what keeps its size when the sprite is stretched
    float Density = 1;                          // pixels for one unit of the canvas

    FIELDS(Name, X, Y, Width, Height, Border, Density)
};

struct AtlasData
{
    int Width = 0, Height = 0;
    std::vector<SpriteData> Sprites;
    std::string Packed;    // the pixels, compressed

    FIELDS(Width, Height, Sprites, Packed)

    Vector2 Size() const { return {Width, Height}; }

    // Red, green, blue, alpha; colours already multiplied by alpha; rows from the top.
    void SetPixels(const std::vector<uint8_t>& pixels);
    std::vector<uint8_t> Pixels() const;    // unpacks them: ask once

    // The same a few rows at a time, which needs no room for all.
    void Unpack(int rows, const std::function<void(std::span<const uint8_t> pixels)>& take) const;
};
