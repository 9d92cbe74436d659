#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Earnings while away
struct OfflineConstants : Constants<OfflineConstants>
{
    // Minutes that count, with the ticket's and with every buff
    int InitOfflineRewardTime = 0, CashTicketMaxOfflineRewardTime = 0, MaxOfflineRewardTime = 0;

    int OfflineRewardValuePer = 0, AdOfflineRewardValuePer = 0;    // what is added to them, also for a film

    FIELDS(InitOfflineRewardTime, CashTicketMaxOfflineRewardTime, MaxOfflineRewardTime, OfflineRewardValuePer, AdOfflineRewardValuePer)
};
