#pragma once

#include "game/rules/PendingGain.h"

// The rewards for photos taken while an animal is posing: hearts for the photo and, a few times a day, gems for sharing it. A reward
// belongs to the player at once; the caller only has to animate the returned amount.
class PhotoRewards
{
public:
    static double Hearts();    // hearts for a photo taken now
    static int Points();       // points for a photo taken now, for the current event; 0 if there is no event
    static int Gems();         // gems for sharing a photo

    // Gives the reward for a photo. Also counts the photo towards missions, achievements, the event and the tutorial.
    static std::shared_ptr<PendingGain> RewardPhoto();

    static bool CanShare();                                 // whether sharing a photo still earns gems today
    static std::shared_ptr<PendingGain> RewardSharing();    // gives the reward for sharing a photo
};
