#pragma once

#include "engine/base/Enum.h"

// The device's location. A phone takes some time to find it, and the search may fail. A desktop uses the setting "device.place" or, without
// one, the city of its time zone. The location is private, so it must never be logged.
class LocationService
{
public:
    // A point on the Earth, in degrees. North and east are positive.
    struct Place
    {
        float latitude = 0, longitude = 0;
    };

    NESTED_ENUM(Status, Stopped, Initializing, Running, Failed)

    bool isEnabledByUser = true;    // whether location services are switched on in the device's settings
    double timeToFind = 0;          // how long a search takes, in seconds
    bool canFind = true;            // tests set this to false to make every search fail

    static LocationService& Current();    // returns the singleton, which is reset when the game restarts
    static Place Guess();                 // returns a probable location at once, without a search

    void Start();    // starts the search
    void Stop();
    Status CurrentStatus() const;    // returns Running once the location is found

    Place LastPlace() const { return Guess(); }

private:
    std::optional<double> _startedAt;
};
