#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Events and seasons
struct EventConstants : Constants<EventConstants>
{
    std::vector<int> PremiumPassRewardCount;    // missions for each step of the season's pass
    int EventPieceCash = 0;
    std::vector<std::string> EventMission1Date;    // the last two are its first and last day, each year's if they name none
    int EventPassShopPlusValue = 0;
    std::vector<std::string> EventTodayReward;

    FIELDS(PremiumPassRewardCount, EventPieceCash, EventMission1Date, EventPassShopPlusValue, EventTodayReward)
};
