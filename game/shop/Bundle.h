#pragma once

#include "engine/base/PerRun.h"
#include "game/tables/ChestRewardTable.h"

// What came out of one costume chest.
struct CostumeChestRewardInfo
{
    std::vector<ChestRewardInfo> rewardList;
};

// What is bought as one: the player gets all of it at once. Costume chests are opened on the way. Nothing is checked or saved here.
class Bundle
{
public:
    // Gems, chests and tickets are reported under the source, if there is one.
    static void Give(std::span<const RewardInfo> rewards, std::string_view source, bool isNotice = false);    // announces whom they bring
    static void GiveOne(const RewardInfo& reward, std::string_view source, bool isNotice = false);            // no costume chest

    // The costume chests of the latest one. PopupChestOpen shows what was in them, and empties the list.
    static PerRun<std::vector<CostumeChestRewardInfo>> CostumeChestRewardInfoList;
};
