#pragma once

#include "engine/base/Binary.h"

// An image for the UI or the world, rendered from a drawing in content/sprites when the content is built. Each folder becomes one file,
// such as "sprites/interface": first the records of its sprites, then their compressed images in the same order.
// Names are unique across all folders.
//
// Each sprite has two images. The small one is for phone screens, and has two thirds of the large one's width and height.
// Sizes in pixels refer to the large image.
struct SpriteData
{
    static constexpr int Largest = 1000;    // maximum width and height, in pixels
    static constexpr int Margin = 6;        // pixels that repeat the edge of the image, so that neighbours in the atlas never bleed into it

    std::string Name;
    int Width = 0, Height = 0;                 // pixels, without the margin
    Vector4 Border{0};                         // left, top, right, bottom: pixels that don't stretch with the sprite (nine-slice)
    float Density = 1;                         // pixels per canvas unit
    uint32_t PackedSize = 0, SmallSize = 0;    // size in bytes of both compressed images together, and of the small one alone

    FIELDS(Name, Width, Height, Border, Density, PackedSize, SmallSize)

    std::string Packed{};    // the compressed images, the small one first; empty in the game, where Sprites::PixelsOf reads them from disk

    // Returns the size of the large or small image in the atlas, in pixels, including its margin.
    glm::ivec2 SizeInAtlas(bool isLarge) const;

    void SetPixels(const std::vector<glm::u8vec4>& pixels);    // sets both images; `pixels` is the large one without its margin
    std::vector<glm::u8vec4> Pixels(bool isLarge) const;       // returns the large or the small image, with its margin
};
