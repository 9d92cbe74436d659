#pragma once

#include "engine/base/Enum.h"

// Where the device is. A phone looks for it, which takes a while and may fail. A desktop stays where its setting "device.place" says, else
// in the city of its time zone. Nobody writes it into a log.
class LocationService
{
public:
    // In degrees, north and east positive
    struct Place
    {
        float latitude = 0, longitude = 0;
    };

    NESTED_ENUM(Status, Stopped, Initializing, Running, Failed)

    bool isEnabledByUser = true;
    double timeToFind = 0;    // seconds; a test lets it take longer,
    bool canFind = true;      // or look in vain

    static LocationService& Current();    // new in each run of the game
    static Place Guess();                 // without looking

    void Start();
    void Stop();
    Status CurrentStatus() const;

    Place LastPlace() const { return Guess(); }

private:
    std::optional<double> _startedAt;
};
