#pragma once

#include "engine/base/Clock.h"

// The Moon's age, for the whole game. The calendar is taken as it stands, so the phase follows the player's wall clock.
class MoonPhase
{
public:
    static constexpr double MoonCycleLength = 29.53059;    // days

    // Fails for the ten days that the calendar reform of October 1582 left out.
    static bool isJulianDate(int year, int month, int day);

    static double DateToJD(Ticks date);
    static double GetMoonAge(Ticks date);    // in days, above 0 and at most the cycle's length
    static int GetMoonPhase(Ticks date);     // 1 to 29
    static Ticks GetNextMoonPhaseDate(Ticks date);
};
