#pragma once

#include "engine/base/Binary.h"

// A picture that was drawn for the interface when the content was cooked. "sprites/interface" holds those of a folder; their names are unique
// over all folders.
struct SpriteData
{
    static constexpr int Largest = 1000;    // pixels, across and up
    static constexpr int Margin = 6;        // its edge goes on that far, so that its neighbours on a sheet never shine through

    std::string Name;
    int Width = 0, Height = 0;    // pixels
    Vector4 Border{0};            // left, top, right, bottom: what keeps its size when the sprite is stretched
    float Density = 1;            // pixels for one unit of the canvas
    uint32_t SmallSize = 0;       // how much of that is the small picture
    std::string Packed;           // both pictures, compressed; not kept by the game: ask Sprites::PixelsOf

    FIELDS(Name, Width, Height, Border, Density, SmallSize, Packed)

    // Phones' screens get it two thirds as large. Both ways it comes with its margin and takes so much room on a sheet.
    glm::ivec2 Room(bool isLarge) const;

    void SetPixels(const std::vector<glm::u8vec4>& pixels);    // without a margin
    std::vector<glm::u8vec4> Pixels(bool isLarge) const;
};
