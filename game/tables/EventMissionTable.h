#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// Events in which the player's actions earn points. EventMission1 takes place on the dates in EventConstants::EventMission1Date,
// EventMission2 at Halloween, EventMission3 in winter and EventMission4 around Valentine's Day.
ENUM(EventMissionType, None, EventMission1, EventMission2, EventMission3, EventMission4)

// The actions that earn points.
ENUM(EventMissionPointType, None, Mission, CameraShoot, AdHeart, AdStar, AdUFO, AdEtc, PlanetExploration, Making, CostumeLvUp, AnimalLvUp,
     NormalChest, PremiumChest)

// The number of points that an action earns in an event.
struct EventMissionInfo
{
    std::string EventMissionId;
    ::EventMissionType EventMissionType{};
    ::EventMissionPointType EventMissionPointType{};
    int PointValue = 0;

    FIELDS(EventMissionId, EventMissionType, EventMissionPointType, PointValue)
};

class EventMissionTable : public Table<EventMissionTable, EventMissionInfo>
{
public:
    EventMissionTable() : Table("res_data_1040.txt") {}

    const EventMissionInfo& GetEventMissionInfo(const std::string& eventMissionId) const { return Find(eventMissionId); }

    std::vector<EventMissionInfo> GetEventMissionInfoList(EventMissionType type) const
    {
        return Where([type](const EventMissionInfo& info) { return info.EventMissionType == type; });
    }
};
