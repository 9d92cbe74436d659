#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// One day of an event's daily rewards, which come in sets of seven days.
struct EventDailyRewardInfo
{
    std::string EventDailyRewardId;
    int Group = 0;                                            // number of the set; EventDailyRewards.cpp lists the set of each event
    int Day = 0;                                              // 1 to 7; 0 for the extra reward after the seventh day
    Slots<RewardInfo, 3, SlotRule::Always> RewardInfoList;    // unused slots have RewardType::None

    FIELDS(EventDailyRewardId, Group, Day, RewardInfoList)
};

class EventDailyRewardTable : public Table<EventDailyRewardTable, EventDailyRewardInfo>
{
public:
    static constexpr int LIMIT_EVENT_PASS_GROUP_ID = 101;                 // Group of the rewards for players with the autumn event's pass
    static constexpr int LIMIT_EVENT_PASS_DAY_REWARD_COUNT = 7;           // number of days in a set
    static constexpr int LIMIT_EVENT_PASS_COMPLETE_REWARD_DAY_NUM = 0;    // Day of the extra reward

    EventDailyRewardTable() : Table("res_data_1032.txt") {}

    const EventDailyRewardInfo& GetEventDailyRewardInfo(const std::string& eventDailyRewardId) const { return Find(eventDailyRewardId); }

    const EventDailyRewardInfo& GetEventDailyRewardInfo(int group, int dayNum) const
    {
        return FindIf([&](const EventDailyRewardInfo& info) { return info.Group == group && info.Day == dayNum; });
    }
};
