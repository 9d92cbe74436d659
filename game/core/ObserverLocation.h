#pragma once

// Where on the Earth the player looks at the sky, in degrees, north and east positive: where the device has last been, else where it says that it
// is.
struct ObserverLocation
{
    float latitude = 0, longitude = 0;

    static ObserverLocation Find();
};
