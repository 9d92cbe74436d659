#pragma once

#include "engine/Std.h"

// Returns an income or a price that is `first` at level 1 and grows by `percent` percent with each further level.
inline double ValueAtLevel(double first, double percent, int level)
{
    return first * std::pow(1 + percent * 0.01, level - 1);
}

// Returns the income per second of an area or a character that earns the amount from ValueAtLevel() every `seconds` seconds.
inline double IncomePerSecond(double first, double percent, int level, int seconds)
{
    return seconds > 0 ? ValueAtLevel(first, percent, level) / seconds : 0;
}
