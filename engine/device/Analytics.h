#pragma once

#include <variant>
#include "engine/Std.h"

// A local stand-in for two services: analytics, which records what players do, and attribution, which records how they found the game.
// Nothing leaves the device. The latest events stay in memory, so that tests can check them. A test can also make the services unavailable.
class Analytics
{
public:
    using Value = std::variant<std::string, int64_t>;

    struct Event
    {
        std::string name;
        std::vector<std::pair<std::string, Value>> parameters;

        bool operator==(const Event&) const = default;
    };

    static constexpr size_t MaxEvents = 200;

    bool isAvailable = true;
    bool isCollecting = false;        // true once the game has started the service
    bool isPushRegistering = true;    // whether the service registers the device for push messages
    std::string userId;
    std::map<std::string, std::string> userProperties;
    std::deque<Event> events;                // at most MaxEvents, the newest last
    std::vector<std::string> conversions;    // events reported to the attribution service, each by the token that identifies it there

    static Analytics& Current();    // returns the singleton, which is reset when the game restarts

    void Log(Event event);
};
