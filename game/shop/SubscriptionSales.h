#pragma once

#include "engine/Std.h"

// Each gives the player what was bought; saving is for the caller.
class SubscriptionSales
{
public:
    static void GetSubscriptionRewards(const std::string& id);
    static void GetTicketRewards(const std::string& id);
    static void GetCashTicketRewards(const std::string& id);    // the ticket also runs longer
};
