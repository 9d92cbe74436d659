#include "game/core/MyDeviceTime.h"

#include "engine/base/MyDebug.h"
#include "engine/base/PerRun.h"

namespace
{
struct Base
{
    Ticks serverTime = Clock::LocalNow();
    int64_t serverElapsedRealTime = MyDeviceTime::GetElapsedTime();
    Ticks cached = 0;
    int64_t cachedFrame = -1;
};

PerRun<std::optional<Base>> base;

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

std::string VelumeUtil::GetCurrentSeason()
{
    struct Season
    {
        std::string_view code;
        int lastDay;    // month and day
    };

    constexpr std::array seasons{Season{"Cap", 119},  Season{"Aqr", 218},  Season{"Psc", 320}, Season{"Ari", 419}, Season{"Tau", 520},
                                 Season{"Gem", 621},  Season{"Cnc", 722},  Season{"Leo", 822}, Season{"Vir", 923}, Season{"Lib", 1022},
                                 Season{"Sco", 1122}, Season{"Sgr", 1224}, Season{"Cap", 1231}};

    const DateTime now = DateTime::FromTicks(MyDeviceTime::DateTimeNow());
    const int day = now.Month * 100 + now.Day;
    return std::string(std::ranges::find_if(seasons, [&](const Season& season) { return day <= season.lastDay; })->code);
}
