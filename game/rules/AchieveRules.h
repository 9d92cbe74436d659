#pragma once

#include "game/core/SaveUserInfo.h"
#include "game/tables/AchieveTable.h"

// Achievements count what the player does, each towards the next step of its ladder.
class AchieveRules
{
public:
    static void Repair();    // ladders that the record lacks begin, and a step that the table has no longer was the last

    static SaveAchieveInfo& Find(AchieveType type);
    static const AchieveInfo& StepOf(AchieveType type);    // towards which it counts
    static std::vector<AchieveType> Sorted();              // the nearest to its goal first, finished ladders last

    static bool IsDone(AchieveType type);    // its gems wait
    static bool IsAnyDone();

    // Takes the step and tells its gems, which are the caller's to bring home; 0 when its goal isn't reached.
    static int Claim(AchieveType type);
};
