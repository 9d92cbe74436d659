#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// What the player earns while the game is closed.
struct OfflineConstants : Constants<OfflineConstants>
{
    // The player is paid for up to InitOfflineRewardTime minutes. Buffs extend this time, and the monthly gem ticket adds
    // CashTicketMaxOfflineRewardTime minutes, but the total is at most MaxOfflineRewardTime.
    int InitOfflineRewardTime = 0, CashTicketMaxOfflineRewardTime = 0, MaxOfflineRewardTime = 0;

    // Bonuses in percent: OfflineRewardValuePer always applies to the reward, AdOfflineRewardValuePer only if the player watches an ad.
    int OfflineRewardValuePer = 0, AdOfflineRewardValuePer = 0;

    FIELDS(InitOfflineRewardTime, CashTicketMaxOfflineRewardTime, MaxOfflineRewardTime, OfflineRewardValuePer, AdOfflineRewardValuePer)
};
