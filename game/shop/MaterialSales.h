#pragma once

#include "engine/base/Clock.h"
#include "game/tables/MaterialShopTable.h"

// Six materials lie on the table, each to be taken once. Others come after some hours, or a few times a day after a film.
class MaterialSales
{
public:
    struct Offer
    {
        std::vector<MaterialShopInfo> things;
        std::vector<int> taken;    // their places

        bool IsTaken(int place) const { return std::ranges::count(taken, place) > 0; }
    };

    static Offer Now();    // new things when their time is over
    static Ticks EndOfOffer();

    static int PriceOf(const MaterialShopInfo& thing) { return thing.PurchaseType == PurchaseType::Free ? 0 : thing.Use; }

    static bool Take(int place);

    static int AdsLeft();         // today
    static void BringOthers();    // after a film; the hours go on
};
