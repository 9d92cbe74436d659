#pragma once

#include "game/tables/PremiumPassTable.h"

// What fulfilled wishes lead to between two signs of the zodiac: a present at each step, and with the pass a second one.
// Each season has its own, and its own pass.
class SeasonPass
{
public:
    static std::string Season();    // "Sgr"
    static int MissionCount();
    static bool IsBought();

    static bool IsTaken(const PremiumPassInfo& step);
    static bool CanTake(const PremiumPassInfo& step);
    static bool IsAnyWaiting();
    static void SetTaken(const PremiumPassInfo& step);

    static void CountMission();    // one more is fulfilled: a line tells how far the season has come
};
