#pragma once

#include "game/core/GameTypes.h"

// Where gems go, and where gains come from. The names are what the analytics service files them under.
ENUM(GameMoneySpendType, moonshard_purchase, exploration_refresh, premium_chest, normal_chest, TimeShop1, TimeShop2, TimeShop3, TimeShop4,
     TimeShop5, TimeShop6)

// Tells the analytics service what players do. Until there is one, nobody is told.
class MyAnalytics
{
public:
    static void EarnVirtualCurrency(std::string_view, RewardType, int) {}

    static void SpendVirtualCurrency(GameMoneySpendType, RewardType, int) {}

    static void Tutorial(std::string_view) {}

    static void GardenUpgrade(std::string_view, int) {}    // an area and its new level

    static void ManagerUpgrade(std::string_view, int) {}    // who looks after this area, and their new level

    static void Event(std::string_view) {}
};
