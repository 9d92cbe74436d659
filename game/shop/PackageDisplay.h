#pragma once

#include "game/tables/PackageShopTable.h"

class Islet;

// The 3D models that represent a package: its contents or, if the package contains a costume, a kitten wearing it.
class PackageDisplay
{
public:
    static bool IsCostume(const PackageShopInfo& info);                       // whether the package contains a costume
    static std::vector<RewardInfo> RewardsOf(const PackageShopInfo& info);    // rewards that the shop lists; the package may contain more

    static void Show(Islet& islet, const PackageShopInfo& info);         // shows small models, for a row in the shop
    static void ShowLarge(Islet& islet, const PackageShopInfo& info);    // shows large models for a popup, including a costume's prop
};
