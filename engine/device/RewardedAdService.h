#pragma once

#include "engine/base/Enum.h"

// A service that shows films and rewards whoever sees one to its end. A desktop has none, so the game shows its own in its place; tests let it fail,
// stay silent, or close before it rewards.
class RewardedAdService
{
public:
    NESTED_ENUM(Event, AvailabilityChanged, Opened, Started, Ended, Clicked, Rewarded, Closed, ShowFailed)

    std::string version;
    std::string applicationKey;
    std::map<std::string, std::string> metaData;    // what it may know about the player
    bool isPaused = false;                          // the game is out of sight

    std::function<bool()> isAvailable = [] { return false; };    // a film could begin now
    std::function<void(const std::string& placement)> show;
    std::function<void(Event event, const std::string& details)> listener;    // hears how it goes, perhaps on a thread of the service

    static RewardedAdService& Current();    // new in each run of the game

    void Notify(Event event, const std::string& details = {}) const;
};
