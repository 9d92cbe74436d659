#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// One day of the daily rewards, which come in sets of seven days.
struct DailyRewardInfo
{
    std::string DailyRewardId;
    int Group = 0;                                            // number of the set: 1 for the first seven days
    int Day = 0;                                              // 1 to 7
    Slots<RewardInfo, 3, SlotRule::Always> RewardInfoList;    // unused slots have RewardType::None

    FIELDS(DailyRewardId, Group, Day, RewardInfoList)
};

class DailyRewardTable : public Table<DailyRewardTable, DailyRewardInfo>
{
public:
    DailyRewardTable() : Table("res_data_1012.txt") {}

    const std::vector<DailyRewardInfo>& DailyRewardTableList() const { return Rows(); }

    const DailyRewardInfo& GetDailyRewardInfo(const std::string& dailyRewardId) const { return Find(dailyRewardId); }

    const DailyRewardInfo& GetDailyRewardInfo(int group, int day) const
    {
        return FindIf([&](const DailyRewardInfo& info) { return info.Group == group && info.Day == day; });
    }

    int GetLastSet() const { return Rows().empty() ? 0 : Rows().back().Group; }    // number of sets
};
