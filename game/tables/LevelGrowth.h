#pragma once

#include "engine/Std.h"

// Incomes and prices grow by so many percent a level, from their first value on.
inline double ValueAtLevel(double first, double percent, int level)
{
    return first * std::pow(1 + percent * 0.01, level - 1);
}

// What comes once in so many seconds, by the second
inline double IncomePerSecond(double first, double percent, int level, int seconds)
{
    return seconds > 0 ? ValueAtLevel(first, percent, level) / seconds : 0;
}
