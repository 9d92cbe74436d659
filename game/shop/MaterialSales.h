#pragma once

#include "engine/base/Clock.h"
#include "game/tables/MaterialShopTable.h"

// Sells six random materials, each only once. New materials replace them every few hours. A few times a day, the player can also replace
// them immediately by watching a rewarded ad.
class MaterialSales
{
public:
    struct Offer
    {
        std::vector<MaterialShopInfo> materials;
        std::vector<int> taken;    // indices of the materials that the player has already bought

        bool IsTaken(int index) const { return std::ranges::count(taken, index) > 0; }
    };

    static Offer CurrentOffer();    // picks new materials if the last offer has expired
    static Ticks EndOfOffer();

    static int PriceOf(const MaterialShopInfo& material) { return material.PurchaseType == PurchaseType::Free ? 0 : material.Use; }

    static bool Take(int index);    // sells one of the materials; returns false if it is already sold, or if the player can't pay

    static int AdsLeft();     // how many more times the player can replace the materials today by watching an ad
    static void Refresh();    // picks new materials after an ad; EndOfOffer() stays the same
};
