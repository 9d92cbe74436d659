#pragma once

#include "game/core/SaveUserInfo.h"
#include "game/tables/AchieveTable.h"

// The rules for achievements. Each achievement counts one kind of action. It has several steps, each with a goal and a reward in gems.
class AchieveRules
{
public:
    // Adds any achievements that are missing from the save. Marks an achievement as complete if its saved step isn't in the table. Call
    // this first: the other functions need a record of each achievement.
    static void Repair();

    static SaveAchieveInfo& Find(AchieveType type);        // the player's record of this achievement
    static const AchieveInfo& StepOf(AchieveType type);    // the achievement's current step
    static std::vector<AchieveType> Sorted();              // achievements closest to their goal first, completed ones last

    static bool IsDone(AchieveType type);    // true if the player can claim the reward for the current step
    static bool IsAnyDone();

    // Claims the reward for the current step, and moves on to the next step. Returns how many gems the caller must give to the player, or 0
    // if the goal hasn't been reached.
    static int Claim(AchieveType type);
};
