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
    std::string Packed;           // the pixels, compressed

    FIELDS(Name, Width, Height, Border, Density, Packed)

    // Red, green, blue, alpha; colours already multiplied by alpha; rows from the top.
    void SetPixels(const std::vector<glm::u8vec4>& pixels);
    std::vector<glm::u8vec4> Pixels() const;    // unpacks them: ask once
};
