#pragma once

#include "engine/Std.h"

// A greyscale texture atlas of glyphs. Each glyph is rasterised when it is first needed, once for each Look in which it is shown.
class GlyphAtlas
{
public:
    static constexpr int Width = 2048;
    static constexpr int Height = 2048;
    static constexpr int Steps = 4;    // images per glyph, each shifted by another quarter of a pixel, so that letters are evenly spaced

    // Identifies one image of a glyph.
    struct Look
    {
        uint32_t glyph = 0;
        int font = 0;
        float pixels = 32;    // font size in pixels
        int step = 0;         // subpixel offset to the right, from 0 to Steps - 1
        float outline = 0;    // pixels by which the shape grows on all sides
        float blur = 0;       // width of the soft edge in pixels; 0 for a sharp edge

        bool operator==(const Look&) const = default;
    };

    struct Image
    {
        int x = 0, y = 0, width = 0, height = 0;    // area in the texture, in pixels; empty for a space, or if the atlas is full
        int left = 0, top = 0;                      // upper left corner, relative to the glyph's origin on the baseline; y points up
    };

    static const Image& Find(Look look);    // rasterises the glyph if it isn't in the atlas; the result is valid until MakeRoom is called

    // An area of the atlas that the renderer still has to copy to the texture, such as a new glyph and the empty pixels beside it.
    struct Drawn
    {
        int x = 0, y = 0, width = 0, height = 0;
        std::vector<uint8_t> pixels;
    };

    static std::vector<Drawn> TakeDrawn();    // returns the pixels that have changed since the last call

    static void MakeRoom();    // empties the atlas if it is full; call it only between frames, because it invalidates all images
};
