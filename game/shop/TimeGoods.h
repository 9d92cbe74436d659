#pragma once

#include "game/tables/TimeShopTable.h"

// Hours of hearts or stars at once, for a ticket or for gems: "TimeShop1" to "TimeShop6".
class TimeGoods
{
public:
    static int Tickets(int kind);
    static bool HasAnyTicket();
    static int Hours(int kind);

    static bool GivesHearts(int kind) { return kind <= 3; }

    static double Worth(int kind);    // by what comes in now
    static const TimeShopInfo& Info(int kind);

    // Takes a ticket, else the gems, and tells what comes for it. The hearts or stars are still to be given.
    static std::optional<double> Use(int kind);
};
