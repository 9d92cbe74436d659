#pragma once

#include "engine/base/Binary.h"

// A picture that was drawn for the interface when the content was cooked. "sprites/interface" holds those of a folder: a text of all
// records, and behind it the pictures in the same order. Names are unique over all folders.
struct SpriteData
{
    static constexpr int Largest = 1000;    // pixels, across and up
    static constexpr int Margin = 6;        // its edge goes on that far, so that its neighbours on a sheet never shine through

    std::string Name;
    int Width = 0, Height = 0;                 // pixels
    Vector4 Border{0};                         // left, top, right, bottom: what keeps its size when the sprite is stretched
    float Density = 1;                         // pixels for one unit of the canvas
    uint32_t PackedSize = 0, SmallSize = 0;    // of both pictures together, and of the small one, which comes first

    FIELDS(Name, Width, Height, Border, Density, PackedSize, SmallSize)

    std::string Packed{};    // the pictures; the game leaves them on the disk: ask Sprites::PixelsOf

    // Phones' screens get it two thirds as large. Both ways it comes with its margin and takes so much room on a sheet.
    glm::ivec2 SizeInAtlas(bool isLarge) const;

    void SetPixels(const std::vector<glm::u8vec4>& pixels);    // without a margin
    std::vector<glm::u8vec4> Pixels(bool isLarge) const;
};
