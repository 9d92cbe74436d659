#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

struct EventConstants : Constants<EventConstants>
{
    std::vector<int> PremiumPassRewardCount;       // for each step of the season pass, the total number of missions needed
    int EventPieceCash = 0;                        // price of a missed Moon phase, in gems
    std::vector<std::string> EventMission1Date;    // first day [1] and last day [2]: "2021/9/23", or "6/20" for every year; [0] isn't used
    int EventPassShopPlusValue = 0;                // bonus in percent that the shop displays for the autumn event's pass
    std::vector<std::string> EventTodayReward;     // ids of the costume items that the player gets on Halloween

    FIELDS(PremiumPassRewardCount, EventPieceCash, EventMission1Date, EventPassShopPlusValue, EventTodayReward)
};
