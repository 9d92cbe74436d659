#pragma once

#include "engine/Std.h"

// The map of the milky way, drawn from its outlines and from the dark clouds before it; see engine/render/Galaxy.h.
struct MilkyWay
{
    static std::string Draw(const std::string& outlines, const std::string& darkClouds);
};
