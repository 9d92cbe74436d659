#include "engine/picture/Sharpness.h"

namespace
{
constexpr std::array steps{1.0f, 0.85f, 0.72f, 0.6f, 0.5f};
constexpr double longest = 1 / 29.0;    // seconds; a slower picture is seen to jerk
constexpr size_t enough = 15;           // pictures that tell a slow place from a hitch

double Pixels(size_t step)
{
    return steps[step] * steps[step];
}
}

float Sharpness::After(double seconds)
{
    _recent.push_back(seconds);
    if (_recent.size() < enough)
        return steps[_step];

    std::ranges::nth_element(_recent, _recent.begin() + enough / 2);
    const double usual = _recent[enough / 2];
    _recent.clear();
    if (usual > longest && _step + 1 < steps.size())
        ++_step;
    else if (_step > 0 && usual * Pixels(_step - 1) / Pixels(_step) < longest * 0.95)    // it will not take longer than that
        --_step;
    return steps[_step];
}
