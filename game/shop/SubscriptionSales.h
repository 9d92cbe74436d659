#pragma once

#include "game/core/GameTypes.h"

// Gives the player the rewards for buying a subscription, ad-skip tickets or the monthly gem ticket. The caller must then save the game.
class SubscriptionSales
{
public:
    static void GetSubscriptionRewards(const std::string& id);
    static void GetTicketRewards(const std::string& id);
    static void GetCashTicketRewards(const std::string& id);    // also extends the gem ticket

    static std::vector<RewardInfo> RewardsOf(const std::string& id);    // the rewards that the shop lists

    // Returns the name under which gems from the shop are reported to analytics. `id` is "Cash1" to "Cash6".
    static std::string_view SourceOfGems(const std::string& id);

    static bool IsCashTicket();                       // whether the player has a gem ticket that is still valid
    static std::vector<RewardInfo> GetDailyCash();    // gives the player the gem ticket's rewards for one day, and returns them
};
