#pragma once

#include "engine/base/Clock.h"

// The days in which the folk empty their attics. What they find wears other colours then, and holds the same.
class BlackFridaySale
{
public:
    static bool IsNow();
    static Ticks End();
    static std::string Days();
};
