#pragma once

#include "game/core/GameTypes.h"

// Each gives the player what was bought; saving is for the caller.
class SubscriptionSales
{
public:
    static void GetSubscriptionRewards(const std::string& id);
    static void GetTicketRewards(const std::string& id);
    static void GetCashTicketRewards(const std::string& id);    // the ticket also runs longer

    static std::vector<RewardInfo> RewardsOf(const std::string& id);    // that one can see

    static std::string_view SourceOfGems(const std::string& id);    // what "Cash1" to "Cash6" are reported as

    static bool IsCashTicket();                       // it runs
    static std::vector<RewardInfo> GetDailyCash();    // what it gives each day
};
