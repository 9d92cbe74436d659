#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

struct EventConstants : Constants<EventConstants>
{
    std::vector<int> PremiumPassRewardCount;    // for each step of the season pass, the total number of missions needed
    int EventPieceCash = 0;                     // price of a missed Moon phase, in gems

    // The first and last day of EventMission1, in elements 1 and 2; element 0 isn't used. A date with a year, such as "2021/9/23", applies
    // only once; "6/20" applies every year.
    std::vector<std::string> EventMission1Date;

    int EventPassShopPlusValue = 0;               // percentage displayed with the autumn event's pass; has no effect on its rewards
    std::vector<std::string> EventTodayReward;    // ids of the costume items that the player gets on Halloween

    FIELDS(PremiumPassRewardCount, EventPieceCash, EventMission1Date, EventPassShopPlusValue, EventTodayReward)
};
