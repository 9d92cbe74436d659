#pragma once

#include "game/tables/PackageShopTable.h"

class Islet;

// What stands for a parcel: things in clay, or a kitten in the costume that is in it.
class PackageDisplay
{
public:
    static bool IsCostume(const PackageShopInfo& info);
    static std::vector<RewardInfo> RewardsOf(const PackageShopInfo& info);    // as many as are shown

    static void Show(Islet& islet, const PackageShopInfo& info);         // in a row of the shop
    static void ShowLarge(Islet& islet, const PackageShopInfo& info);    // on an island of its own, with what belongs to the costume
};
