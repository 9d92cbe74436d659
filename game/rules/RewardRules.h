#pragma once

#include "game/core/GameTypes.h"
#include "game/core/NoticeType.h"
#include "game/core/RewardType.h"

// The one way in which anything is given to the player. It neither saves nor shows nor plays anything: that is for who gives.
class RewardRules
{
public:
    // True when it was the first piece of an animal or costume. With isNotice one that opens by it is announced.
    // A value that is no amount, where one is wanted, gives nothing and is logged.
    static bool GetReward(const RewardInfo& rewardInfo, bool isNotice);
    static bool GetReward(RewardType type, const std::string& value, int count, bool isNotice);

    static RewardInfo GetNoneReward() { return {.RewardValue = std::string("None")}; }

    static bool IsNewReward(const RewardInfo& rewardInfo);

    static void RemoveNoticeList(NoticeType type, const std::string& subInfo1);
    static void AddNoticeList(NoticeType type, const std::string& subInfo1, const std::string& subInfo2, const RewardInfo& rewardInfo);
};
