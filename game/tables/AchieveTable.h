#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// One step of an achievement's ladder.
struct AchieveInfo
{
    std::string AchieveId;
    int Group = 0;
    int Step = 0;    // from 1
    std::string IconImg;
    ::AchieveType AchieveType{};
    int AchieveClearValue = 0;    // how often it has to happen
    ::RewardType RewardType{};
    std::string RewardValue;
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

    const AchieveInfo& GetAchieveInfo(AchieveType type, int step) const
    {
        return FindIf([&](const AchieveInfo& info) { return info.AchieveType == type && info.Step == step; });
    }
};
