#include "engine/render/TimeStepLimiter.h"

#include "engine/Std.h"

double TimeStepLimiter::After(double seconds)
{
    constexpr double hitch = 0.1, longest = 1;
    seconds = std::min(seconds, longest);
    const double lived = std::min(seconds, std::max(2 * _usual, hitch));
    _usual = std::lerp(_usual, seconds, 0.1);
    return lived;
}
