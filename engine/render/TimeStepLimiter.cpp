#include "engine/render/TimeStepLimiter.h"

#include "engine/Std.h"

double TimeStepLimiter::After(double seconds)
{
    constexpr double alwaysFull = 0.1;    // seconds; time steps up to this length always count in full
    constexpr double longest = 1;         // seconds; no frame counts as longer than this, even on the slowest device
    seconds = std::min(seconds, longest);
    const double gameTime = std::min(seconds, std::max(2 * _usual, alwaysFull));
    _usual = std::lerp(_usual, seconds, 0.1);
    return gameTime;
}
