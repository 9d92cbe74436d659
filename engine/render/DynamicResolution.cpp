#include "engine/render/DynamicResolution.h"

namespace
{
constexpr std::array<DynamicResolution::Step, 6> steps{
    {{1, true}, {1, false}, {0.85f, false}, {0.72f, false}, {0.6f, false}, {0.5f, false}}};
constexpr double withoutSamples = 0.7;    // of the time that they take
constexpr double longest = 1 / 29.0;      // seconds; a slower picture is seen to jerk
constexpr double worthIt = 0.2;           // of a picture's time: where its pixels take less, it had better stay sharp
constexpr size_t enough = 15;             // pictures that tell a slow place from a hitch
constexpr int patience = 20;              // times so many, before it gets sharper: a change is seen

double Effort(size_t step)
{
    return steps[step].share * steps[step].share * (steps[step].hasSamples ? 1 : withoutSamples);
}
}

DynamicResolution::DynamicResolution(bool hasCard) : _sharpest(hasCard ? 0 : 1), _step(_sharpest) {}

const DynamicResolution::Step& DynamicResolution::Current() const
{
    return steps[_step];
}

const DynamicResolution::Step& DynamicResolution::AddFrame(double seconds)
{
    _recent.push_back(seconds);
    if (_recent.size() < enough)
        return Current();

    std::ranges::nth_element(_recent, _recent.begin() + enough / 2);
    const double usual = _recent[enough / 2];
    _recent.clear();

    if (_before > 0)
    {
        _pixels = std::max((usual - _before) / (Effort(_step) - Effort(_stepBefore)), 0.0);
        _knownUpTo = std::max(usual, _before) * 1.25;
    }
    else if (usual > _knownUpTo)
        _pixels = FLT_MAX;
    _before = 0;

    const double pixels = std::min(_pixels, usual / Effort(_step));
    const auto expected = [&](size_t step) { return usual + pixels * (Effort(step) - Effort(_step)); };
    size_t fitting = _sharpest;    // the sharpest that is quick enough
    while (fitting + 1 < steps.size() && expected(fitting) > longest)
        ++fitting;
    if (pixels < expected(_sharpest) * worthIt)
        fitting = _sharpest;
    _calm = fitting < _step ? _calm + 1 : 0;
    _slow = fitting > _step ? _slow + 1 : 0;
    if (_slow == 2 || _calm == patience)    // a scene that has just begun is slow for a moment
    {
        _before = usual;
        _stepBefore = std::exchange(_step, fitting);
        _calm = _slow = 0;
    }
    return Current();
}
