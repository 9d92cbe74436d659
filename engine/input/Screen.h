#pragma once

#include "engine/Std.h"

// The picture's size in pixels. Points on it count from the lower left corner, y up.
class Screen
{
public:
    struct Area
    {
        float left = 0, bottom = 0, right = 0, top = 0;
    };

    static int Width();
    static int Height();
    static Area SafeArea();    // without notches and rounded corners

    static void Resize(int width, int height, std::optional<Area> safeArea = {});
    static uint32_t Version();    // changes with each resize
};
