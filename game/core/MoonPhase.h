#pragma once

#include "engine/base/Clock.h"

// The Moon's age, as one sees it: how far it is ahead of the Sun. All dates are universal time. What tonight's is, Tonight knows.
class MoonPhase
{
public:
    static constexpr double MoonCycleLength = 29.53059;    // days

    // Fails for the ten days that the calendar reform of October 1582 left out.
    static bool isJulianDate(int year, int month, int day);

    static double DateToJD(Ticks date);
    static double GetMoonAge(Ticks date);    // in days, 0 to the cycle's length
    static int GetMoonPhase(Ticks date);     // 1 to 29
};
