#pragma once

#include "engine/render/Graphics.h"
#include "engine/render/SpriteData.h"

// The texture atlases (sheets) that contain the visible sprites. A sprite is read from disk and added when it is first drawn.
class SpriteSheets
{
public:
    static constexpr int Size = 1024;    // width and maximum height of a sheet, in pixels

    // Where a sprite is in the sheets.
    struct Place
    {
        int sheet = 0;
        Vector2 low{0}, high{0};    // texture coordinates of the sprite's top left and bottom right corners, 0 to 1
        int lastFrame = 0;          // number of the frame in which the sprite was last drawn
    };

    static const Place& Find(const SpriteData& sprite);    // adds the sprite if necessary; the result is valid only in this frame
    static const Texture& Get(int sheet);                  // uploads the sheet's new sprites, then returns its texture
    static void BeginFrame();    // call this before drawing a frame; clears all sheets if most of their sprites are no longer drawn
};
