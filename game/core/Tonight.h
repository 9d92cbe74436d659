#pragma once

#include "engine/base/Clock.h"

// The moment whose sky the game shows: at night, the current time; by day, the coming evening. The sky, the Moon's icon, the Moon
// collection and the notifications all use this class, so the player collects the Moon that is in the sky.
class Tonight
{
public:
    static Ticks Moment();      // in UTC
    static int Moon();          // the Moon's age in days, 1 to 29
    static Ticks NextMoon();    // the local time (see MyDeviceTime) at which Moon() next changes
};
