#pragma once

#include "game/core/SaveUserInfo.h"
#include "game/tables/HumanSkillTable.h"

// The skills of the folk: one runs for a while, then rests until it can be used again.
class HumanSkills
{
public:
    static HumanSkillInfo SkillOf(const std::string& humanId);    // the costume's, when a whole one is worn, else their own
    static bool IsUnlocked(const std::string& humanId);
    static bool IsImmediateReward(const std::string& buffType);
    static bool IsImmediateRewardSkill(const HumanSkillInfo& info);            // brings something at its end, instead of a buff meanwhile
    static std::vector<RewardInfo> RollRewards(const HumanSkillInfo& info);    // what that is; who draws them gives them

    static CurrentHumanSkillInfo* Find(const std::string& humanId);    // what they have used last, while it runs or rests

    // What keeps somebody from using theirs; nothing when they are ready. A costume rests on whoever wears it next, too.
    static const CurrentHumanSkillInfo* WaitsFor(const std::string& humanId);

    static Ticks EndTime(const CurrentHumanSkillInfo& skill);    // of running or of resting, whichever it does

    // False when somebody is not ready. Without its play an immediate skill rests at once.
    static bool Use(const HumanSkillInfo& info, bool isPlayed);

    // Ends what has run or rested long enough and gives back the rows of those that stopped running. Who still performs goes on.
    static std::vector<HumanSkillInfo> Update(const std::function<bool(const std::string& humanId)>& isPerforming);

    // A costume's skill ends with the costume, but for one whose gift is still to come.
    static void EndCostumeSkill(const std::string& humanId);
};
