#pragma once

#include "game/core/GameTypes.h"
#include "game/core/NoticeType.h"
#include "game/core/RewardType.h"

// Gives rewards to the player, and manages the notices at the side of the screen. The caller must show the reward, play a sound and save
// the game.
class RewardRules
{
public:
    // Adds a reward to the player's save. Returns true if it is the player's first piece of an animal or a costume item. `isNotice` says
    // whether to add a notice if the reward unlocks the animal or item. Costume chests are ignored, because RewardBundle opens them.
    static bool GetReward(const RewardInfo& rewardInfo, bool isNotice);
    static bool GetReward(RewardType type, const std::string& value, int count, bool isNotice);

    static RewardInfo GetNoneReward() { return {.RewardValue = std::string("None")}; }    // for a notice without a reward

    static bool IsNewReward(const RewardInfo& rewardInfo);    // true if the player has no piece of this animal or costume item yet

    // Returns true if the reward is pieces of an animal or a costume item that has reached its maximum level. They would be of no use.
    static bool IsAtMaxLevel(const RewardInfo& rewardInfo);

    // `subInfo1` is the id of the area, animal, item or constellation that the notice is about. `subInfo2` is the number of the area
    // upgrade or lab step whose reward is waiting, such as "3", or "None" for other notices.
    static void RemoveNoticeList(NoticeType type, const std::string& subInfo1);
    static void AddNoticeList(NoticeType type, const std::string& subInfo1, const std::string& subInfo2, const RewardInfo& rewardInfo);
};
