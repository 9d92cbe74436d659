#include "game/core/Tonight.h"

#include "engine/base/PerRun.h"
#include "game/core/HomePlace.h"
#include "game/core/MoonPhase.h"
#include "game/core/MyDeviceTime.h"

namespace
{
Ticks TimeZone()
{
    return Clock::LocalNow() - Clock::UtcNow();
}

// The night's own moments pass as they are; all of a day leads to nine o'clock. The Sun tells the time, as it does for the stars.
Ticks NightOf(Ticks utc)
{
    constexpr int dusk = 21, dawn = 6;
    const Ticks offset = static_cast<Ticks>(HomePlace::Find().longitude * 4) * TicksPerMinute;
    const DateTime here = DateTime::FromTicks(utc + offset);
    return here.Hour >= dusk || here.Hour < dawn ? utc : DateTime{here.Year, here.Month, here.Day, dusk}.ToTicks() - offset;
}

// The last answer holds until then.
struct Known
{
    Ticks from = 0, next = 0;
};

PerRun<Known> known;
}

Ticks Tonight::Moment()
{
    return NightOf(MyDeviceTime::DateTimeNow() - TimeZone());
}

int Tonight::Moon()
{
    return MoonPhase::GetMoonPhase(Moment());
}

Ticks Tonight::NextMoon()
{
    const Ticks now = MyDeviceTime::DateTimeNow();
    if (now >= known->from && now < known->next)
        return known->next;

    Ticks next = now - TimeZone();
    const int moon = MoonPhase::GetMoonPhase(NightOf(next));
    for (const Ticks step : {TicksPerHour, TicksPerMinute})
        while (MoonPhase::GetMoonPhase(NightOf(next + step)) == moon)
            next += step;
    *known = {now, next + TicksPerMinute + TimeZone()};
    return known->next;
}
