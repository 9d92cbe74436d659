#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// One thing that the moon collection can give.
struct EventRewardInfo
{
    std::string EventRewardId;
    ::RewardInfo RewardInfo;

    FIELDS(EventRewardId, RewardInfo)
};

class EventRewardTable : public Table<EventRewardTable, EventRewardInfo>
{
public:
    EventRewardTable() : Table("res_data_1024.txt", Keys::Repeated) {}

    EventRewardInfo GetRandomEventRewardInfo() const;    // the empty row, whose reward is None, if there is none
};
