#pragma once

#include "game/tables/EventMissionTable.h"

// The rewards for reaching a certain number of points in an event.
struct EventMissionRewardInfo
{
    std::string EventMissionRewardId;
    ::EventMissionType EventMissionType{};
    int ClearPoint = 0;                                       // number of points needed
    Slots<RewardInfo, 3, SlotRule::Always> RewardInfoList;    // unused slots have RewardType::None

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
