#pragma once

#include "engine/base/Clock.h"

// A sale that takes place around Black Friday and at two other times of the year. In the game's texts, it is called "The great clear-out".
// During the sale, some packages are shown in other colours, but their contents are the same as usual.
class BlackFridaySale
{
public:
    static bool IsNow();
    static Ticks End();
    static std::string Days();    // first and last day, such as "20 Nov – 29 Nov"
};
