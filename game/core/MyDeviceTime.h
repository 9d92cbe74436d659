#pragma once

#include "engine/base/Clock.h"

// The game's clock: the last time that the server told, plus what the device has counted since. Setting the device's calendar doesn't move
// it. Until a server has told, it is the device's own local time.
class MyDeviceTime
{
public:
    static void SetServerTime(Ticks serverTime);    // local time
    static Ticks DateTimeNow();
    static Ticks CachedDateTimeNow();    // the same throughout a frame

    // A stored start. One that lies ahead, since the calendar was set back, is now, from now on.
    static Ticks Started(Ticks (*get)(), void (*set)(Ticks));

    static int64_t GetElapsedTime();    // milliseconds since the device was started
};

class VelumeUtil
{
public:
    struct Season
    {
        std::string code;    // of the zodiac: "Ari" to "Psc"
        Ticks start = 0, end = 0;
    };

    static Season SeasonAt(Ticks moment);

    static std::string GetCurrentSeason() { return SeasonAt(MyDeviceTime::DateTimeNow()).code; }
};
