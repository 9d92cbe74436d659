#pragma once

#include "engine/Std.h"

// The milky way's brightness over the whole sky, drawn from its outlines: a byte each, right ascension 0 to 24 hours across, the north first.
struct MilkyWay
{
    static constexpr int Width = 1024;
    static constexpr int Height = 512;

    static std::string Draw(const std::string& outlines);
};
