#pragma once

#include <variant>
#include "engine/Std.h"

// The services that count what players do and where they come from. On a desktop nothing leaves the device: this one remembers the last events, so that a
// test can read them, or be a service that never gets ready.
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

    static constexpr size_t Kept = 200;

    bool isAvailable = true;
    bool isCollecting = false;
    bool isPushRegistering = true;    // at each start
    std::string userId;
    std::map<std::string, std::string> userProperties;
    std::deque<Event> events;                // the youngest last
    std::vector<std::string> conversions;    // tokens of what was told to whoever asks where players come from

    static Analytics& Current();    // new in each run of the game

    void Log(Event event);
};
