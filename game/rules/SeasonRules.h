#pragma once

#include "game/core/SaveUserInfo.h"

// The rules for seasons and the season pass. There is one season for each sign of the zodiac.
class SeasonRules
{
public:
    // Returns the save, which contains the player's progress in the current season. If a new season has begun, resets this progress first.
    static SaveUserInfo& Record();

    static std::string GetSeasonDate(std::string_view season);    // the season's first and last day, such as "1.20 ~ 2.18" for "Aqr"

    // The season pass gives its rewards after certain numbers of missions; see EventConstants::PremiumPassRewardCount. In these functions,
    // `count` is the number of missions that the player has completed in this season.
    static int GetSeasonStep(int count);                 // the current step, starting at 1
    static int GetSeasonMissionClearCount(int count);    // missions needed to finish the current step, or the last one if all are finished
    static bool IsMissionClearCount(int count);          // true if the player has just completed a step
};
