#pragma once

#include "game/core/RewardType.h"
#include "game/services/MyAnalytics.h"

// The kinds of ad, by reward: hearts, stars, gems, or anything else (Etc). After several ads of one kind, the player gets a bonus: twice as
// many hearts or stars for half an hour, extra gems, or an ad-skip ticket.
ENUM(AdBonus, Heart, Star, Gem, Etc)

// The rewards for watching ads. Three visitors offer ads on the island: a white unicorn for hearts, a black unicorn for stars and a UFO for
// gems. Once the player has taken the reward, the visitor leaves and stays away for a few minutes.
class AdRewards
{
public:
    // In these functions, `type` is Heart, Star or Cash.
    static bool IsDue(RewardType type);        // whether the visitor that offers this reward may come again
    static double ValueOf(RewardType type);    // the reward for one ad; hearts and stars depend on the current income

    static bool IsBuff(RewardType type) { return type == RewardType::HeartBuff || type == RewardType::StarBuff; }

    // Counts an ad towards missions, achievements, the current event and the bonus. The visitor that offers this reward then stays away for
    // a few minutes.
    static void RecordReward(RewardType type);
    static AdWatchType AdTypeFor(RewardType type);    // name of the ad in analytics; unlike above, `type` can also be HeartBuff or StarBuff

    static void CountAd(AdBonus bonus);
    static int Seen(AdBonus bonus);      // how many ads the player has watched since the last bonus
    static int Goal(AdBonus bonus);      // how many ads the player has to watch for the bonus
    static bool UseUp(AdBonus bonus);    // if the goal has been reached, resets the count to 0 and returns true

    // Doubles the player's income of hearts (HeartBuff) or stars (StarBuff) for BuffSeconds().
    static void BeginTimeBuff(RewardType type);
    static int BuffSeconds(RewardType type);
};
