#pragma once

#include "game/core/GameTypes.h"

// What the player spends and gains. No operation tests a balance, reports or saves: that is for who calls it.
class Wallet
{
public:
    static void IncreaseHeart(double value);
    static void IncreaseStar(double value);
    static void IncreaseCash(int value);

    static void DecreaseHeart(double value) { IncreaseHeart(-value); }

    static void DecreaseStar(double value) { IncreaseStar(-value); }

    static void DecreaseCash(int value) { IncreaseCash(-value); }

    static void IncreaseNormalChest(int value);
    static void IncreasePremiumChest(int value);
    static void IncreaseTimeShop(int kind, int value);    // 1 to 6
    static void IncreaseAdSkip(int value);
    static void IncreaseIAPAdSkip(int value);
    static void DecreaseAdSkip();    // bought ones first
};
