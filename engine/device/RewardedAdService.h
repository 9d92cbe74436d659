#pragma once

#include "engine/base/Enum.h"

// An external service that shows rewarded ads. A desktop has no such service, so the game shows its own short films instead. Tests replace
// the functions, for example to make an ad fail, never respond, or close before the reward.
class RewardedAdService
{
public:
    NESTED_ENUM(Event, AvailabilityChanged, Opened, Started, Ended, Clicked, Rewarded, Closed, ShowFailed)

    std::string version;                            // the version of the service's library, for the log
    std::string applicationKey;                     // identifies the game to the service
    std::map<std::string, std::string> metaData;    // what the game tells the service about the player
    bool isPaused = false;                          // whether the game is in the background

    std::function<bool()> isAvailable = [] { return false; };    // returns whether an ad can start now
    std::function<void(const std::string& placement)> show;      // starts an ad; `placement` names the place in the game that offers it
    std::function<void(Event event, const std::string& details)> listener;    // receives the ad's events, possibly on another thread

    static RewardedAdService& Current();    // returns the singleton, which is reset when the game restarts

    void Notify(Event event, const std::string& details = {}) const;    // passes an event from the service to the listener
};
