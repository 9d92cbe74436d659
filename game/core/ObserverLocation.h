#pragma once

// The player's position on Earth, for which the game draws the sky. Both values are in degrees; north and east are positive. Find() returns
// the last position that the device reported. If there is none, it guesses the position from the settings or the time zone.
struct ObserverLocation
{
    float latitude = 0, longitude = 0;

    static ObserverLocation Find();
};
