#pragma once

#include "game/core/GameTypes.h"
#include "game/core/NoticeType.h"
#include "game/core/RewardType.h"

// Gives rewards to the player, and manages the notices at the side of the screen. The caller must show the reward, play a sound and save
// the game.
class RewardRules
{
public:
    // Adds a reward to the player's save. Returns true if it is the player's first piece of an animal or a costume item. If `isNotice` is
    // true and the reward unlocks an animal or item, a notice appears. If the value should be an amount but isn't a number, the player gets
    // nothing, and an error is logged. Costume chests are ignored: RewardBundle opens them.
    static bool GetReward(const RewardInfo& rewardInfo, bool isNotice);
    static bool GetReward(RewardType type, const std::string& value, int count, bool isNotice);

    static RewardInfo GetNoneReward() { return {.RewardValue = std::string("None")}; }    // for a notice without a reward

    static bool IsNewReward(const RewardInfo& rewardInfo);    // true if it is the player's first piece of an animal or a costume item

    // `subInfo1` is the id of the area, animal, item or constellation that the notice is about. `subInfo2` is the step of the area or
    // constellation that gives the reward, or "None" if there is no reward.
    static void RemoveNoticeList(NoticeType type, const std::string& subInfo1);
    static void AddNoticeList(NoticeType type, const std::string& subInfo1, const std::string& subInfo2, const RewardInfo& rewardInfo);
};
