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

    // After a change of step: the frame time before the change, in seconds, to compare with the next measurement. Otherwise 0.
    double _timeBefore = 0;

    // How long the pixels take to render at the sharpest step, in seconds. This is calculated from the frame times before and after a
    // change of step. FLT_MAX means that it is unknown; the pixels are then assumed to take the entire frame time.
    double _pixelTime = FLT_MAX;
    double _validUpTo = 0;    // if frames take longer than this many seconds, the scene must have changed, and _pixelTime no longer applies
    int _fast = 0, _slow = 0;    // number of consecutive measurements that allow a sharper step, or call for a less sharp one
};
