#include "engine/picture/Sharpness.h"

namespace
{
constexpr std::array steps{1.0f, 0.85f, 0.72f, 0.6f, 0.5f};
constexpr double longest = 1 / 29.0;    // seconds; a slower picture is seen to jerk
constexpr size_t enough = 15;           // pictures that tell a slow place from a hitch
constexpr int patience = 20;            // times so many, before it gets sharper: a change is seen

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

    size_t fitting = 0;    // the sharpest that is quick enough; a picture takes at most so much longer as it has more pixels
    while (fitting + 1 < steps.size() && usual * Pixels(fitting) / Pixels(_step) > longest)
        ++fitting;
    _calm = fitting < _step ? _calm + 1 : 0;
    if (fitting > _step || _calm == patience)
    {
        _step = fitting;
        _calm = 0;
    }
    return steps[_step];
}
