#pragma once

#include "engine/Std.h"

// Incomes and prices grow by so many percent a level, from their first value on.
inline double Grown(double first, double percent, int level)
{
    return first * std::pow(1 + percent * 0.01, level - 1);
}
