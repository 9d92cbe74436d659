#pragma once

#include "engine/base/Clock.h"

// Calculates the Moon's age from its angle to the Sun. All dates are in UTC. By day, the game already shows the Moon of the coming evening,
// so use Tonight::Moon() for the Moon that players see.
class MoonPhase
{
public:
    static constexpr double MoonCycleLength = 29.53059;    // days from one new Moon to the next

    // Returns true for dates up to 4 October 1582, which are in the Julian calendar. Throws std::out_of_range for the ten days after that,
    // which exist in neither calendar.
    static bool isJulianDate(int year, int month, int day);

    static double DateToJD(Ticks date);      // returns the Julian date, the day count used in astronomy
    static double GetMoonAge(Ticks date);    // returns the days since the last new Moon, from 0 to MoonCycleLength
    static int GetMoonPhase(Ticks date);     // returns the Moon's age in whole days, 1 to 29; less than a day also counts as 1
};
