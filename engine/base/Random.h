#pragma once

#include "engine/Std.h"

// The one source of chance. A seed makes a run repeatable.
class Random
{
public:
    static void Seed(uint64_t seed);

    static int Range(int from, int below);    // a whole number, never `below` itself; `from` when there is no choice
    static double Range(double from, double to);

    static double Value() { return Range(0.0, 1.0); }

    static std::mt19937_64& Engine();
};
