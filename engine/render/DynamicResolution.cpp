#include "engine/render/DynamicResolution.h"

namespace
{
constexpr std::array<DynamicResolution::Step, 6> steps{
    {{1, true}, {1, false}, {0.85f, false}, {0.72f, false}, {0.6f, false}, {0.5f, false}}};
constexpr double withoutSamples = 0.7;       // time to render a pixel without multisampling, relative to the time with it
constexpr double maxFrameTime = 1 / 29.0;    // seconds; longer frames make motion stutter visibly
constexpr double minPixelShare = 0.2;        // if pixels take less than this fraction of the frame time, a lower resolution isn't worth it
constexpr size_t framesMeasured = 15;        // frames per measurement; their median is used, so a single slow frame doesn't matter

// The image gets sharper only after this many fast measurements in a row, because each change is visible.
constexpr int fastMeasurements = 20;

// Returns how long the pixels take to render at this step, relative to the sharpest step.
double PixelCost(size_t step)
{
    return steps[step].share * steps[step].share * (steps[step].hasSamples ? 1 : withoutSamples);
}
}

DynamicResolution::DynamicResolution(bool hasCard) : _sharpest(hasCard ? 0 : 1), _current(_sharpest) {}

const DynamicResolution::Step& DynamicResolution::Current() const
{
    return steps[_current];
}

const DynamicResolution::Step& DynamicResolution::AddFrame(double seconds)
{
    _frameTimes.push_back(seconds);
    if (_frameTimes.size() < framesMeasured)
        return Current();

    std::ranges::nth_element(_frameTimes, _frameTimes.begin() + framesMeasured / 2);
    const double median = _frameTimes[framesMeasured / 2];
    _frameTimes.clear();

    if (_timeBefore > 0)
    {
        _pixelTime = std::max((median - _timeBefore) / (PixelCost(_current) - PixelCost(_previous)), 0.0);
        _validUpTo = std::max(median, _timeBefore) * 1.25;
    }
    else if (median > _validUpTo)
        _pixelTime = FLT_MAX;
    _timeBefore = 0;

    const double pixelTime = std::min(_pixelTime, median / PixelCost(_current));
    const auto expected = [&](size_t step) { return median + pixelTime * (PixelCost(step) - PixelCost(_current)); };
    size_t fitting = _sharpest;    // the sharpest step that is fast enough
    while (fitting + 1 < steps.size() && expected(fitting) > maxFrameTime)
        ++fitting;
    if (pixelTime < expected(_sharpest) * minPixelShare)
        fitting = _sharpest;
    _fast = fitting < _current ? _fast + 1 : 0;
    _slow = fitting > _current ? _slow + 1 : 0;
    if (_slow == 2 || _fast == fastMeasurements)    // a scene is always slow at first, so a single slow measurement changes nothing
    {
        _timeBefore = median;
        _previous = std::exchange(_current, fitting);
        _fast = _slow = 0;
    }
    return Current();
}
