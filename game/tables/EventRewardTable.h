#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// A reward that the player can get for collecting a phase of the Moon; see MoonAgeRules.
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

    EventRewardInfo GetRandomEventRewardInfo() const;    // an empty row, with RewardType::None, if the table is empty
};
