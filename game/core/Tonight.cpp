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

// Returns `utc` if it is night at that time, otherwise 21:00 on the same day. The hours are in solar time, because the sky depends on the
// player's longitude, not on the time zone.
Ticks NightOf(Ticks utc)
{
    constexpr int dusk = 21, dawn = 6;
    const Ticks offset = static_cast<Ticks>(ObserverLocation::Find().longitude * 4) * TicksPerMinute;
    const DateTime solarTime = DateTime::FromTicks(utc + offset);
    return solarTime.Hour >= dusk || solarTime.Hour < dawn
               ? utc
               : DateTime{solarTime.Year, solarTime.Month, solarTime.Day, dusk}.ToTicks() - offset;
}

// The last result of GetMoon(), which is slow to calculate and often needed. It stays valid until `next`, or until the player's longitude
// changes.
struct MoonCache
{
    Ticks from = 0, next = 0;    // UTC; at `next`, the Moon's age changes
    float longitude = 0;
    int moon = 0;    // age in days
};

ResetOnRestart<MoonCache> cache;

Ticks Now()
{
    return MyDeviceTime::DateTimeNow() - TimeZone();
}

const MoonCache& GetMoon()
{
    const Ticks now = Now();
    const float longitude = ObserverLocation::Find().longitude;
    if (now >= cache->from && now < cache->next && longitude == cache->longitude)
        return cache;

    const auto moonIn = [now](int minutes) { return MoonPhase::GetMoonPhase(NightOf(now + minutes * TicksPerMinute)); };
    // Search the next four days for the minute in which the Moon's age changes. That is enough, because no age lasts more than three days.
    constexpr int longest = 4 * 24 * 60;
    const int moon = moonIn(0);
    const int change = *std::ranges::partition_point(std::views::iota(1, longest), [&](int minutes) { return moonIn(minutes) == moon; });
    *cache = {now, now + change * TicksPerMinute, longitude, moon};
    return cache;
}
}

Ticks Tonight::Moment()
{
    return NightOf(Now());
}

int Tonight::Moon()
{
    return GetMoon().moon;
}

Ticks Tonight::NextMoon()
{
    return GetMoon().next + TimeZone();
}
