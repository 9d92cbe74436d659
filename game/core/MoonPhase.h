#pragma once

#include "engine/base/Clock.h"

// The Moon's age, calculated from its angle to the Sun. All dates are in UTC. For the Moon that the game shows, use `Tonight`.
class MoonPhase
{
public:
    static constexpr double MoonCycleLength = 29.53059;    // days from one new Moon to the next

    // Returns true for dates up to 4 October 1582, which are in the Julian calendar. Throws std::out_of_range for the ten days after that,
    // which exist in neither calendar.
    static bool isJulianDate(int year, int month, int day);

    static double DateToJD(Ticks date);      // returns the Julian date, the day count used in astronomy
    static double GetMoonAge(Ticks date);    // returns the days since the last new Moon, from 0 to MoonCycleLength
    static int GetMoonPhase(Ticks date);     // returns the Moon's age in days, rounded down; 1 to 29, because age 0 counts as 1
};
