#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// A day of an event's attendance board.
struct EventDailyRewardInfo
{
    std::string EventDailyRewardId;
    int Group = 0;                                            // the board: 1, 2, 101, 102
    int Day = 0;                                              // 0 is for the whole board
    Slots<RewardInfo, 3, SlotRule::Always> RewardInfoList;    // some of them None

    FIELDS(EventDailyRewardId, Group, Day, RewardInfoList)
};

class EventDailyRewardTable : public Table<EventDailyRewardTable, EventDailyRewardInfo>
{
public:
    static constexpr int LIMIT_EVENT_PASS_GROUP_ID = 101;
    static constexpr int LIMIT_EVENT_PASS_DAY_REWARD_COUNT = 7;
    static constexpr int LIMIT_EVENT_PASS_COMPLETE_REWARD_DAY_NUM = 0;

    EventDailyRewardTable() : Table("res_data_1032.txt") {}

    const EventDailyRewardInfo& GetEventDailyRewardInfo(const std::string& eventDailyRewardId) const { return Find(eventDailyRewardId); }

    const EventDailyRewardInfo& GetEventDailyRewardInfo(int group, int dayNum) const
    {
        return FindIf([&](const EventDailyRewardInfo& info) { return info.Group == group && info.Day == dayNum; });
    }
};
