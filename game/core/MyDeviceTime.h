#pragma once

#include "engine/base/Clock.h"

// The game's clock, in local time: the time most recently received from the server, plus the time that has passed since. Players can't
// change it by setting the device's clock. Until the server has answered, the game's clock starts from the device's time.
class MyDeviceTime
{
public:
    static void SetServerTime(Ticks serverTime);    // in local time
    static Ticks DateTimeNow();
    static Ticks CachedDateTimeNow();    // returns the same time throughout a frame

    // Returns the time of a past event, such as the last free chest. `get` reads this time from the preferences. If it is in the future,
    // because the clock was set back, returns the current time instead, and stores it with `set`.
    static Ticks Started(Ticks (*get)(), void (*set)(Ticks));

    static int64_t GetElapsedTime();    // milliseconds since the device was started
};

// The game's seasons, one for each sign of the zodiac.
class VelumeUtil
{
public:
    struct Season
    {
        std::string code;            // the sign of the zodiac: "Ari" to "Psc"
        Ticks start = 0, end = 0;    // `end` is the first moment of the next season
    };

    static Season SeasonAt(Ticks moment);

    static std::string GetCurrentSeason() { return SeasonAt(MyDeviceTime::DateTimeNow()).code; }
};
