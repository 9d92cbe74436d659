#pragma once

#include "engine/Std.h"

// How the player holds the device: what its gyroscope and its compass tell. A desktop lies still, so dragging the picture or an arrow key turns it there.
//
// Its own axes are right-handed: x to the right, y up, z out of the screen. The Earth's are x east, y north, z up.
class MotionSensors
{
public:
    bool hasGyroscope = true;
    float compassAccuracy = 5;    // degrees; below 0 while it can tell nothing
    float compassError = 0;       // degrees to the east

    // Where its back looks, in degrees from north over east, and how far up
    float heading = 0;
    float pitch = 0;

    static MotionSensors& Current();    // new in each run of the game

    void Enable();    // a desktop's is held upright then and looks to where the Sun stands at noon
    void Disable();

    Quaternion Attitude() const;      // from its own axes to the Earth's
    Vector3 MagneticField() const;    // in its own axes; it also points into the Earth
};
