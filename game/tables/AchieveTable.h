#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// One step of an achievement: its goal and its reward.
struct AchieveInfo
{
    std::string AchieveId;
    int Group = 0;    // the number in this achievement's text keys, such as the 1 in "AchieveName/Achieve1"
    int Step = 0;     // 1 for the first step
    std::string IconImg;
    ::AchieveType AchieveType{};
    int AchieveClearValue = 0;    // number of actions needed for this step, not counting those for earlier steps
    ::RewardType RewardType{};    // always Cash
    std::string RewardValue;      // number of gems
    std::string GooglePlayAchieveId;
    std::string GameCenterAchieveId;

    FIELDS(AchieveId, Group, Step, IconImg, AchieveType, AchieveClearValue, RewardType, RewardValue, GooglePlayAchieveId,
           GameCenterAchieveId)
};

class AchieveTable : public Table<AchieveTable, AchieveInfo>
{
public:
    AchieveTable() : Table("res_data_1006.txt") {}

    const std::vector<AchieveInfo>& AchieveTableList() const { return Rows(); }

    const AchieveInfo& GetAchieveInfo(AchieveType type, int step) const    // an empty row, with Step 0, if there is no such step
    {
        return FindIf([&](const AchieveInfo& info) { return info.AchieveType == type && info.Step == step; });
    }
};
