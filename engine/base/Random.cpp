#include "engine/base/Random.h"

std::mt19937_64& Random::Engine()
{
    static std::mt19937_64 engine{std::random_device{}()};
    return engine;
}

void Random::Seed(uint64_t seed)
{
    Engine().seed(seed);
}

int Random::Range(int from, int below)
{
    return below <= from ? from : std::uniform_int_distribution(from, below - 1)(Engine());
}

double Random::Range(double from, double to)
{
    return from + (to - from) * std::generate_canonical<double, 53>(Engine());
}
