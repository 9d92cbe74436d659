#pragma once

#include "engine/Std.h"

// Chooses the resolution at which the world is rendered. If frames take too long, the resolution drops, to keep motion smooth. The UI is
// always rendered at the screen's resolution.
class DynamicResolution
{
public:
    // One of the resolutions to choose from.
    struct Step
    {
        float share = 1;           // width and height relative to the screen: 0.5 is a quarter of the pixels
        bool hasSamples = true;    // whether to use multisampling, which gives the smoothest edges

        bool operator==(const Step&) const = default;
    };

    // Without a graphics card, multisampling is never chosen, because the CPU needs too much time and memory for it.
    explicit DynamicResolution(bool hasCard = true);

    const Step& Current() const;    // returns the resolution for the next frame

    // Takes the duration of the last frame in seconds, and returns the resolution for the next frame.
    const Step& AddFrame(double seconds);

private:
    std::vector<double> _frameTimes;              // duration of each frame since the last measurement, in seconds
    size_t _sharpest, _current, _previous = 0;    // indices of steps; _sharpest is 0, or 1 without a graphics card
    double _timeBefore = 0;                       // frame time in seconds before the step changed; 0 once the effect of the change is known

    // How long the pixels take to render at the sharpest step, in seconds. This is measured when the step changes. Until then, it is
    // FLT_MAX, and the entire frame time is assumed to depend on the number of pixels.
    double _pixelTime = FLT_MAX;
    double _validUpTo = 0;       // longest frame time in seconds for which _pixelTime is valid; pixels may cost more in a slower scene
    int _fast = 0, _slow = 0;    // number of consecutive measurements that allow a sharper step, or call for a less sharp one
};
