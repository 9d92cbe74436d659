#include "game/core/Tonight.h"

#include "engine/base/ResetOnRestart.h"
#include "game/core/MoonPhase.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/ObserverLocation.h"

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
    const Ticks offset = static_cast<Ticks>(ObserverLocation::Find().longitude * 4) * TicksPerMinute;
    const DateTime here = DateTime::FromTicks(utc + offset);
    return here.Hour >= dusk || here.Hour < dawn ? utc : DateTime{here.Year, here.Month, here.Day, dusk}.ToTicks() - offset;
}

// To work it out takes a while, and many ask: the last answer holds until the Moon changes, or the place from where one sees it.
struct Answer
{
    Ticks from = 0, next = 0;    // universal time
    float longitude = 0;
    int moon = 0;
};

ResetOnRestart<Answer> last;

Ticks Now()
{
    return MyDeviceTime::DateTimeNow() - TimeZone();
}

const Answer& Look()
{
    const Ticks now = Now();
    const float longitude = ObserverLocation::Find().longitude;
    if (now >= last->from && now < last->next && longitude == last->longitude)
        return last;

    const auto moonIn = [now](int minutes) { return MoonPhase::GetMoonPhase(NightOf(now + minutes * TicksPerMinute)); };
    constexpr int longest = 4 * 24 * 60;    // the new Moon stays for more than two days
    const int moon = moonIn(0);
    const int change = *std::ranges::partition_point(std::views::iota(1, longest), [&](int minutes) { return moonIn(minutes) == moon; });
    *last = {now, now + change * TicksPerMinute, longitude, moon};
    return last;
}
}

Ticks Tonight::Moment()
{
    return NightOf(Now());
}

int Tonight::Moon()
{
    return Look().moon;
}

Ticks Tonight::NextMoon()
{
    return Look().next + TimeZone();
}
