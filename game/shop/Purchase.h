#pragma once

#include "game/services/MyAnalytics.h"

// Makes purchases and saves the game immediately. The payment, the goods and all other changes are written together, so after a crash, the
// save contains either all of them or none.
//
//     const bool isTaken = Purchase::Make(
//         [&]
//         {
//             if (!Purchase::Pay(price))
//                 return false;
//             RewardRules::GetReward(reward, true);
//             return true;
//         });
class Purchase
{
public:
    // Calls `take` to charge the player and hand over the goods, and then saves. If `take` returns false because the player can't buy the
    // goods, saves nothing and returns false.
    static bool Make(const std::function<bool()>& take);

    // Simulates a purchase for real money: calls `give` to give the player the product, and saves, but charges nothing. If the game can't
    // save, for example because the disk is full, the player gets a message instead of the product. The purchase also ends the shop
    // tutorial and the costume tutorial.
    static bool Buy(const std::function<void()>& give);

    // Takes gems from the player. Returns false and shows a message if the player has too few. If a `reason` is given, the payment is
    // reported to analytics.
    static bool Pay(int cash, std::optional<GameMoneySpendType> reason = {});
};
