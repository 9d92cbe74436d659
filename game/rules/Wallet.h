#pragma once

#include "game/core/GameTypes.h"

// Changes the player's currencies, chests and tickets. Balances can become negative, so first check whether the player has enough. The
// caller has to save.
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
    static void IncreaseTimeShop(int kind, int value);    // tickets for 1, 6 or 12 hours of hearts (`kind` 1, 2, 3) or stars (4, 5, 6)
    static void IncreaseAdSkip(int value);                // ad-skip tickets received as rewards
    static void IncreaseIAPAdSkip(int value);             // ad-skip tickets that the player has bought
    static void DecreaseAdSkip();                         // uses up one ad-skip ticket; bought tickets are used first
};
