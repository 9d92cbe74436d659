#pragma once

#include "engine/Std.h"

// How sharply the world is drawn. A machine that cannot keep up draws it with fewer pixels, so that everything goes on moving; the
// interface stays as sharp as the screen.
class DynamicResolution
{
public:
    struct Step
    {
        float share = 1;           // of the screen's pixels, across and up
        bool hasSamples = true;    // several for each pixel, for the smoothest edges

        bool operator==(const Step&) const = default;
    };

    // Where the processor draws, several samples are never worth their time and memory.
    explicit DynamicResolution(bool hasCard = true);

    const Step& Current() const;

    // Takes how many seconds a picture took; tells how to draw the next.
    const Step& AddFrame(double seconds);

private:
    std::vector<double> _recent;
    size_t _sharpest, _step, _stepBefore = 0;
    double _before = 0;          // seconds that a picture took before the last change, until it is known what that changed
    double _pixels = FLT_MAX;    // seconds that they take at their sharpest, as the last change has shown; all of it before
    double _knownUpTo = 0;       // seconds; a picture that takes longer may have dearer ones
    int _calm = 0, _slow = 0;    // how often in turn it could have been sharper, or should not have been so sharp
};
