#pragma once

#include "game/tables/EventMissionTable.h"

// A tier of an event: the points that it needs and what it gives.
struct EventMissionRewardInfo
{
    std::string EventMissionRewardId;
    ::EventMissionType EventMissionType{};
    int ClearPoint = 0;
    Slots<RewardInfo, 3, SlotRule::Always> RewardInfoList;    // some of them None

    FIELDS(EventMissionRewardId, EventMissionType, ClearPoint, RewardInfoList)
};

class EventMissionRewardTable : public Table<EventMissionRewardTable, EventMissionRewardInfo>
{
public:
    EventMissionRewardTable() : Table("res_data_1041.txt") {}

    const EventMissionRewardInfo& GetEventMissionRewardInfo(const std::string& eventMissionRewardId) const
    {
        return Find(eventMissionRewardId);
    }

    std::vector<EventMissionRewardInfo> GetEventMissionRewardInfoList(EventMissionType eventMissionType) const
    {
        return Where([&](const EventMissionRewardInfo& info) { return info.EventMissionType == eventMissionType; });
    }
};
