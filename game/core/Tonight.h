#pragma once

#include "engine/base/Clock.h"

// What tonight is. The garden's sky, its planets, the picture of its Moon and whoever collects or foretells ask here: so that what one collects is
// what one sees. By day it is the coming evening.
class Tonight
{
public:
    static Ticks Moment();      // universal time
    static int Moon();          // its day, 1 to 29
    static Ticks NextMoon();    // when that changes, by the game's clock
};
