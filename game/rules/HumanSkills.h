#pragma once

#include "game/core/SaveUserInfo.h"
#include "game/tables/HumanSkillTable.h"

// The characters' skills. A skill runs for a while, then has to cool down before the player can use it again. Most skills add a buff while
// they run. The others give a reward when they end.
class HumanSkills
{
public:
    // Returns the costume's skill if the character is wearing a complete costume that has one, otherwise the character's own skill.
    static HumanSkillInfo SkillOf(const std::string& humanId);

    static bool IsUnlocked(const std::string& humanId);
    static bool IsImmediateReward(const std::string& buffType);        // true if skills of this type give a reward instead of a buff
    static bool IsImmediateRewardSkill(const HumanSkillInfo& info);    // true if the skill gives a reward

    // Chooses the skill's random rewards. The caller must give them to the player.
    static std::vector<RewardInfo> RollRewards(const HumanSkillInfo& info);

    // Returns the character's skill if it is running or cooling down, otherwise nullptr.
    static CurrentHumanSkillInfo* Find(const std::string& humanId);

    // Returns the skill that has to finish cooling down before this character can use one again, or nullptr if the character is ready. This
    // may be a skill that another character has used: a costume's cooldown also applies to the next character who wears it.
    static const CurrentHumanSkillInfo* WaitsFor(const std::string& humanId);

    // Returns the time when the skill stops running or, if it already has, the time when it finishes cooling down.
    static Ticks EndTime(const CurrentHumanSkillInfo& skill);

    // Starts a skill. Returns false if the character isn't ready. `isPlayed` is true if the character performs the skill on the island.
    // Otherwise, a skill with a reward starts cooling down at once, and the caller must give the player the reward immediately.
    static bool Use(const HumanSkillInfo& info, bool isPlayed);

    // Ends all skills and cooldowns whose time is up. A skill keeps running while `isPerforming` returns true for its character. Returns
    // the skills that have stopped running.
    static std::vector<HumanSkillInfo> Update(const std::function<bool(const std::string& humanId)>& isPerforming);

    // Ends the skill of the character's costume, if it is running. A skill that gives a reward continues, so that the player still gets the
    // reward. Call this before the character takes off an item.
    static void EndCostumeSkill(const std::string& humanId);
};
