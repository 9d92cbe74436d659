#pragma once

#include "engine/Std.h"

// Where on the Earth the player looks at the sky, in degrees, north and east positive: where the device has last been, else the city of its
// time zone.
struct HomePlace
{
    float latitude = 0, longitude = 0;

    static HomePlace Find();
};
