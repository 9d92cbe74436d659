#pragma once

#include "engine/Std.h"

// Pictures of glyphs at the very size at which they are shown, all in one texture of coverage.
class GlyphAtlas
{
public:
    static constexpr int Width = 2048;
    static constexpr int Height = 2048;
    static constexpr int Steps = 4;    // places within a pixel that glyphs are drawn for

    struct Look
    {
        uint32_t glyph = 0;
        int font = 0;
        float pixels = 32;    // of the font's size
        int step = 0;         // to the right, in 1 / Steps pixels
        float outline = 0;    // pixels around it
        float blur = 0;       // pixels that its edge is soft

        bool operator==(const Look&) const = default;
    };

    struct Image
    {
        int x = 0, y = 0, width = 0, height = 0;    // in the texture
        int left = 0, top = 0;                      // of its upper left corner, seen from the origin on the base line; y up
    };

    static const Image& Find(Look look);

    // A glyph on its way to the texture, with the free pixel to its right and below.
    struct Drawn
    {
        int x = 0, y = 0, width = 0, height = 0;
        std::vector<uint8_t> pixels;
    };

    static std::vector<Drawn> TakeDrawn();    // since the last call

    static void MakeRoom();    // between two pictures: starts anew when it got full
};
