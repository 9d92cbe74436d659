#pragma once

#include "engine/Std.h"

// How sharply the world is drawn. A machine that cannot keep up draws it with fewer pixels, so that everything goes on moving; the interface stays
// as sharp as the screen.
class Sharpness
{
public:
    // Takes how many seconds a picture took; tells the share of the screen's pixels, across and up, for the next.
    float After(double seconds);

private:
    std::vector<double> _recent;
    size_t _step = 0;
    int _calm = 0;    // how often in turn it could have been sharper
};
