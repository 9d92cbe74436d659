#pragma once

#include "game/rules/PendingGain.h"

// What photos bring: hearts for each animal that posed, and gems for the first few of these pictures that are shared in a day. The player
// owns a gain at once; whoever shows it lets it fly.
class PhotoRewards
{
public:
    static double Hearts();    // for a photo taken now
    static int Points();       // for the race of these days, if one runs
    static int Gems();         // for a picture that is shared

    static std::shared_ptr<PendingGain> RewardPhoto();    // and counts the photo wherever photos count

    static bool CanShare();    // for gems
    static std::shared_ptr<PendingGain> RewardSharing();
};
