#include "game/core/MyDeviceTime.h"

#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"

namespace
{
// The starting point of the game's clock, and the value of CachedDateTimeNow().
struct Reference
{
    Ticks serverTime = Clock::LocalNow();
    int64_t serverElapsedRealTime = MyDeviceTime::GetElapsedTime();    // the device's uptime when serverTime was received, in milliseconds
    Ticks cached = 0;
    int64_t cachedFrame = -1;    // the frame in which `cached` was set
};

ResetOnRestart<std::optional<Reference>> reference;

Reference& GetReference()
{
    if (!*reference)
        reference->emplace();
    return **reference;
}
}

void MyDeviceTime::SetServerTime(Ticks serverTime)
{
    const DateTime time = DateTime::FromTicks(serverTime);
    MyDebug::Log("MyDeviceTime SetServerTime. serverTime: " + std::to_string(time.Year) + "-" + std::to_string(time.Month) + "-" +
                 std::to_string(time.Day) + " " + std::to_string(time.Hour) + ":" + std::to_string(time.Minute));
    GetReference() = Reference{.serverTime = serverTime};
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
    const Reference& start = GetReference();
    return start.serverTime + (GetElapsedTime() - start.serverElapsedRealTime) * (TicksPerSecond / 1000);
}

Ticks MyDeviceTime::CachedDateTimeNow()
{
    Reference& start = GetReference();
    if (std::exchange(start.cachedFrame, Clock::FrameCount()) != Clock::FrameCount())
        start.cached = DateTimeNow();
    return start.cached;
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

    static Season season;    // the last result, cached because most calls ask for the same season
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
