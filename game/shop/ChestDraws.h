#pragma once

#include "game/tables/ChestRewardTable.h"

// What a chest holds is drawn when it is opened, from what the player can still use. Giving it is for who opens the chest.
class ChestDraws
{
public:
    static std::vector<ChestRewardInfo> GetAbleList(ChestType type);    // what the player can still use; when that is nothing, all of it

    static std::vector<ChestRewardInfo> DrawContents(ChestType type);              // of either kind
    static ChestRewardInfo GetChestRewardInfo(ChestType type);                     // a normal chest's reward
    static std::vector<ChestRewardInfo> GetChestRewardInfoList(ChestType type);    // a premium chest's three

    static ChestRewardInfo GetChestRewardInfoByCostume();                     // any costume piece
    static std::vector<ChestRewardInfo> GetChestRewardInfoListByCostume();    // a costume chest's three
};
