#pragma once

#include "engine/Std.h"

// The Milky Way's brightness map. engine/render/Galaxy.h describes its format.
struct MilkyWay
{
    // Returns the bytes of the map. The arguments are the contents of milkyway.txt and darkclouds.txt, which content/sky/README.md
    // explains.
    static std::string Draw(const std::string& outlines, const std::string& darkClouds);
};
