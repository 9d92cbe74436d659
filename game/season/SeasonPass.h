#pragma once

#include "game/tables/PremiumPassTable.h"

// The season pass. A season lasts as long as the Sun is in one sign of the zodiac, about a month. By completing missions, the player
// reaches one step after another. Each step has a free reward, and a premium reward for players who have bought the season's premium pass.
class SeasonPass
{
public:
    static std::string Season();    // the current sign of the zodiac, such as "Sgr" for Sagittarius
    static int MissionCount();      // how many missions the player has completed this season
    static bool IsBought();         // whether the player has this season's premium pass

    // The free and the premium reward of each step have separate rows in PremiumPassTable. `step` is one of these rows.
    static bool IsTaken(const PremiumPassInfo& step);    // whether the player has collected the reward
    static bool CanTake(const PremiumPassInfo& step);    // whether the player can collect the reward now
    static bool IsAnyWaiting();                          // whether the player can collect any reward now
    static void SetTaken(const PremiumPassInfo& step);

    static void CountMission();    // counts a completed mission, and shows the progress in a banner
};
