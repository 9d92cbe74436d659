#pragma once

#include "game/core/RewardType.h"
#include "game/services/MyAnalytics.h"

// After some films of a kind there is more: half an hour of doubled hearts or stars, gems, a ticket.
ENUM(AdBonus, Heart, Star, Gem, Etc)

// What films bring, and when the next visitor offers one.
class AdRewards
{
public:
    static bool IsDue(RewardType type);        // Heart, Star or Cash: whoever brings it may come again
    static double ValueOf(RewardType type);    // by what comes in now

    static bool IsBuff(RewardType type) { return type == RewardType::HeartBuff || type == RewardType::StarBuff; }

    static void NoteTaken(RewardType type);    // for wishes, achievements, a race and the bonus; the next one takes its time
    static AdWatchType AdTypeFor(RewardType type);

    static void CountAd(AdBonus bonus);
    static int Seen(AdBonus bonus);
    static int Goal(AdBonus bonus);
    static bool UseUp(AdBonus bonus);    // when there are enough: they are counted anew

    // HeartBuff or StarBuff
    static void BeginTimeBuff(RewardType type);
    static int BuffSeconds(RewardType type);
};
