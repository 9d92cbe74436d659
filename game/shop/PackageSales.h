#pragma once

#include "game/tables/PackageShopTable.h"

// Gives the player what was bought, notes the purchase and puts the next offer in its place. Saving is for the caller.
class PackageSales
{
public:
    static void GetPackage(const std::string& id);
    static void GetEventPackage(const std::string& id);
    static void GetPremiumPass(const std::string& id);    // of this season
    static void GetLimitEventPass();

    static std::string_view GetGameMoneyGetFromType(const PackageShopInfo& info);    // what its gains are reported as

    // Special offers take turns. Two costume offers are drawn from those that were not bought yet, until all are.
    static void CheckPackageShopTime(const PackageShopInfo& info);         // after a purchase
    static int GetCostumePackageItemIndex(const PackageShopInfo& info);    // the place that shows it: 1 or 2, else 0
    static int FindNextCustumePackageIndex(int index);                     // for the place that shows this one; -1 when all are bought
    static int FindNextCustumePackageIndexByMigration();                   // for a second place that never had one
};
