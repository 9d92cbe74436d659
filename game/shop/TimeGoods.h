#pragma once

#include "game/tables/TimeShopTable.h"

// Sells 1, 6 or 12 hours' worth of income, for a ticket or for gems. `kind` is the number at the end of the product's id, "TimeShop1" to
// "TimeShop6". Kinds 1 to 3 give hearts, 4 to 6 give stars.
class TimeGoods
{
public:
    static int Tickets(int kind);    // how many tickets for this product the player has
    static bool HasAnyTicket();
    static int Hours(int kind);

    static bool GivesHearts(int kind) { return kind <= 3; }

    static double Worth(int kind);    // how many hearts or stars the player would get with the current income
    static const TimeShopInfo& Info(int kind);

    // Takes a ticket or, if the player has none, gems. Returns how many hearts or stars the caller must give to the player. Returns nullopt
    // if the player can't pay or has no income.
    static std::optional<double> Use(int kind);
};
