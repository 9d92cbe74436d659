#pragma once

#include "engine/Std.h"

// The gyroscope and the compass, which measure how the player holds the device. On a desktop, they are simulated: dragging and the arrow
// keys turn the device.
//
// Device space and Earth space are both right-handed. In device space, x points right, y up, and z out of the screen. In Earth space, x
// points east, y north, and z up.
class MotionSensors
{
public:
    bool hasGyroscope = true;
    float compassAccuracy = 5;    // error margin that the compass reports, in degrees; negative while unknown
    float compassError = 0;       // actual error in degrees; positive if the compass points east of north

    // The direction in which the back of the device points, in degrees.
    float heading = 0;    // clockwise from north: 90 is east
    float pitch = 0;      // 0 is the horizon, 90 straight up

    static MotionSensors& Current();    // returns the singleton, which is reset when the game restarts

    // Starts the sensors. On a desktop, the simulated device initially points to where the Sun is at noon: south, or north in the southern
    // hemisphere.
    void Enable();
    void Disable();

    Quaternion Attitude() const;      // rotates a vector from device space to Earth space
    Vector3 MagneticField() const;    // in device space, in microtesla; points north and down into the Earth
};
