#include "game/core/MyDeviceTime.h"

#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"

namespace
{
struct Base
{
    Ticks serverTime = Clock::LocalNow();
    int64_t serverElapsedRealTime = MyDeviceTime::GetElapsedTime();
    Ticks cached = 0;
    int64_t cachedFrame = -1;
};

ResetOnRestart<std::optional<Base>> base;

Base& Now()
{
    if (!*base)
        base->emplace();
    return **base;
}
}

void MyDeviceTime::SetServerTime(Ticks serverTime)
{
    const DateTime time = DateTime::FromTicks(serverTime);
    MyDebug::Log("MyDeviceTime SetServerTime. serverTime: " + std::to_string(time.Year) + "-" + std::to_string(time.Month) + "-" +
                 std::to_string(time.Day) + " " + std::to_string(time.Hour) + ":" + std::to_string(time.Minute));
    Now() = Base{.serverTime = serverTime};
}

Ticks MyDeviceTime::Started(Ticks (*get)(), void (*set)(Ticks))
{
    const Ticks start = get(), now = DateTimeNow();
    if (start > now)
        set(now);
    return std::min(start, now);
}

int64_t MyDeviceTime::GetElapsedTime()
{
    return std::llround(Clock::SecondsSinceBoot() * 1000);
}

Ticks MyDeviceTime::DateTimeNow()
{
    const Base& now = Now();
    return now.serverTime + (GetElapsedTime() - now.serverElapsedRealTime) * (TicksPerSecond / 1000);
}

Ticks MyDeviceTime::CachedDateTimeNow()
{
    Base& now = Now();
    if (std::exchange(now.cachedFrame, Clock::FrameCount()) != Clock::FrameCount())
        now.cached = DateTimeNow();
    return now.cached;
}

VelumeUtil::Season VelumeUtil::SeasonAt(Ticks moment)
{
    struct Start
    {
        std::string_view code;
        int month, day;

        Ticks In(int year) const { return DateTime{year, month, day}.ToTicks(); }
    };

    constexpr std::array starts{Start{"Aqr", 1, 20}, Start{"Psc", 2, 19},  Start{"Ari", 3, 21},  Start{"Tau", 4, 20},
                                Start{"Gem", 5, 21}, Start{"Cnc", 6, 22},  Start{"Leo", 7, 23},  Start{"Vir", 8, 23},
                                Start{"Lib", 9, 24}, Start{"Sco", 10, 23}, Start{"Sgr", 11, 23}, Start{"Cap", 12, 25}};

    static Season season;    // the last one that was asked for: mostly the same again
    if (season.start <= moment && moment < season.end)
        return season;

    const int year = DateTime::FromTicks(moment).Year;
    season = {std::string(starts.back().code), starts.back().In(year - 1), 0};
    for (const Start& next : starts)
    {
        season.end = next.In(year);
        if (moment < season.end)
            return season;
        season = {std::string(next.code), season.end, 0};
    }
    season.end = starts.front().In(year + 1);
    return season;
}
