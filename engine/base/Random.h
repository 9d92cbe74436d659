#pragma once

#include "engine/Std.h"

// The game's random number generator. The same seed gives the same numbers, so that tests can repeat a run.
class Random
{
public:
    static void Seed(uint64_t seed);

    static int Range(int from, int below);    // returns a number from `from` to `below` - 1, or `from` if the range is empty
    static double Range(double from, double to);

    static double Value() { return Range(0.0, 1.0); }

    static std::mt19937_64& Engine();    // for standard library functions such as std::shuffle
};
