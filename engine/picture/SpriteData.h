#pragma once

#include "engine/base/Binary.h"

// A picture that was drawn for the interface when the content was cooked. "sprites/interface" holds those of a folder; their names are unique
// over all folders.
struct SpriteData
{
    static constexpr int Largest = 1000;    // pixels, across and up

    std::string Name;
    int Width = 0, Height = 0;    // pixels
    Vector4 Border{0};            // left, top, right, bottom: what keeps its size when the sprite is stretched
    float Density = 1;            // pixels for one unit of the canvas
    std::string Packed;           // the pixels, compressed; not kept by the game: ask Sprites::PixelsOf

    FIELDS(Name, Width, Height, Border, Density, Packed)

    void SetPixels(const std::vector<glm::u8vec4>& pixels);
    std::vector<glm::u8vec4> Pixels() const;
};
