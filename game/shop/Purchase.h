#pragma once

#include "game/services/MyAnalytics.h"

// What is taken is the player's, whatever happens next: price, gift and all that is noted about them reach storage as one.
//
//     const bool isTaken = Purchase::Make([&] { return Purchase::Pay(price) && RewardRules::GetReward(reward, true); });
class Purchase
{
public:
    static bool Make(const std::function<bool()>& take);    // which says whether anything was taken

    // The same for what is sold for money: not while nothing can be kept, which the player is told. It ends the first shopping.
    static bool Buy(const std::function<void()>& give);

    // Takes the gems. False, with a word why, when there are too few.
    static bool Pay(int cash, std::optional<GameMoneySpendType> reason = {});
};
