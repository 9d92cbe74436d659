#pragma once

#include "game/core/GameTypes.h"

// Where gems go, and where gains come from. The names are what the analytics service files them under.
ENUM(GameMoneySpendType, moonshard_purchase, exploration_refresh, premium_chest, normal_chest, TimeShop1, TimeShop2, TimeShop3, TimeShop4,
     TimeShop5, TimeShop6)

// How far the question for a review got
ENUM(RateAppType, rate_popup, rate_positive, rate_negative, rate_in_app_review, move_store_from_popup, move_store_from_setting)

// Tells the analytics service what players do. Until there is one, nobody is told.
class MyAnalytics
{
public:
    static void EarnVirtualCurrency(std::string_view, RewardType, int) {}

    static void SpendVirtualCurrency(GameMoneySpendType, RewardType, int) {}

    static void Tutorial(std::string_view) {}

    static void GardenUpgrade(std::string_view, int) {}    // an area and its new level

    static void ManagerUpgrade(std::string_view, int) {}    // who looks after this area, and their new level

    static void RateApp(RateAppType) {}

    static void GetCouponReward(bool, int, std::string_view) {}    // whether from a link, the coupon and its kind

    static void LaunchWithLocalNotification(std::string_view) {}

    static void Event(std::string_view) {}
};
