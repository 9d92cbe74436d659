#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// One thing that a chest can give. All rows of a chest are equally likely.
struct ChestRewardInfo
{
    std::string ChestRewardId;
    ::ChestType ChestType{};
    ::RewardInfo RewardInfo;
    int SetNum = 0;    // the costume set that the player needs for it

    FIELDS(ChestRewardId, ChestType, RewardInfo, SetNum)
};

// What chests hold, and the draws. The very first chest that a player opens gives fixed rewards.
// A draw from nothing gives the empty row, whose reward is None, or no rows at all: test that before you charge.
class ChestRewardTable : public Table<ChestRewardTable, ChestRewardInfo>
{
public:
    ChestRewardTable() : Table("res_data_1008.txt") {}

    const std::vector<ChestRewardInfo>& ChestRewardTableList() const { return Rows(); }

    const ChestRewardInfo& GetChestRewardInfo(const std::string& id) const { return Find(id); }
};
