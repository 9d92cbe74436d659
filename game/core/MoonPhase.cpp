#include "game/core/MoonPhase.h"

#include <libnova/lunar.h>
#include <libnova/solar.h>

bool MoonPhase::isJulianDate(int year, int month, int day)
{
    const int date = year * 10'000 + month * 100 + day;
    if (date >= 1582'10'05 && date <= 1582'10'14)
        throw std::out_of_range("This date is not valid as it does not exist in either the Julian or the Gregorian calendars.");
    return date < 1582'10'05;
}

double MoonPhase::DateToJD(Ticks date)
{
    auto [year, month, day, hour, minute, second] = DateTime::FromTicks(date);
    const bool isJulian = isJulianDate(year, month, day);
    if (month < 3)
    {
        --year;
        month += 12;
    }
    const int leapDays = isJulian ? 0 : 2 - year / 100 + year / 400;
    const int days = static_cast<int>((month + 1) * 30.6001) + static_cast<int>((year + 4716) * 365.25);
    const double milliseconds = static_cast<double>(date % TicksPerSecond / 10'000);
    return hour / 24.0 + day + minute / 1440.0 + (milliseconds / 1000 + second) / 86400 + days + leapDays - 1524.5;
}

double MoonPhase::GetMoonAge(Ticks date)
{
    constexpr double precision = 1e-4;
    const double day = DateToJD(date);
    ln_rect_posn moon;
    ln_get_lunar_geo_posn(day, &moon, precision);
    ln_helio_posn sun;
    ln_get_solar_geom_coords(day, &sun);
    const double angleToSun = glm::degrees(std::atan2(moon.Y, moon.X)) - sun.L;
    const double cycles = angleToSun / 360;
    return (cycles - std::floor(cycles)) * MoonCycleLength;
}

int MoonPhase::GetMoonPhase(Ticks date)
{
    return std::clamp(static_cast<int>(GetMoonAge(date)), 1, 29);
}
