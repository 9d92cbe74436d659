#pragma once

#include "engine/render/Graphics.h"
#include "engine/render/SpriteData.h"

// The sprites that one sees now, side by side in the machine's memory. Each is unpacked when it is first seen.
class SpriteSheets
{
public:
    static constexpr int Size = 1024;    // pixels, across and up

    struct Place
    {
        int sheet = 0;
        Vector2 low{0}, high{0};    // its upper left and lower right corner there, 0 to 1
        int seen = 0;               // in which frame, the last time
    };

    static const Place& Find(const SpriteData& sprite);    // good for this frame
    static const Texture& Get(int sheet);
    static void MakeRoom();    // between two pictures: all begins anew when it holds much that nobody sees any more
};
