#include "game/events/EventMissionHelper.h"

#include "game/backend/NetDate.h"
#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/startup/GameMaster.h"
#include "game/tables/CommonTable.h"
#include "game/ui/HudBanner.h"

namespace
{
SaveUserInfo& Save()
{
    return GameData::instance->SaveUserInfo;
}

bool IsOpen(const GameMaster::EventWindow& window)
{
    const Ticks now = MyDeviceTime::DateTimeNow();
    return window.isEnabled && window.start <= now && now < window.end;
}

// The first race has its days in the tables.
bool IsFirstRaceOpen()
{
    const auto& dates = CommonTable::Instance()->EventMission1Date;
    if (dates.size() < 3)
        return false;
    const auto start = NetDate::Parse(dates[1]), lastDay = NetDate::Parse(dates[2]);
    return start && lastDay && IsOpen({true, start->ticks, lastDay->ticks + TicksPerDay});
}

int Value(EventMissionPointType type)
{
    const auto rules = EventMissionTable::Instance()->GetEventMissionInfoList(EventMissionHelper::GetCurrentEventMissionType());
    const auto rule = std::ranges::find(rules, type, &EventMissionInfo::EventMissionPointType);
    return rule == rules.end() ? 0 : rule->PointValue;
}
}

void EventMissionHelper::Init()
{
    _type = GetEventMissionType();
}

EventMissionType EventMissionHelper::GetEventMissionType()
{
    const GameMaster& game = *GameMaster::instance;
    return IsOpen(game.ValentineEvent())   ? EventMissionType::EventMission4
           : IsOpen(game.SnowflakeEvent()) ? EventMissionType::EventMission3
           : IsOpen(game.HalloweenEvent()) ? EventMissionType::EventMission2
           : IsFirstRaceOpen()             ? EventMissionType::EventMission1
                                           : EventMissionType::None;
}

int& EventMissionHelper::Points()
{
    SaveUserInfo& save = Save();
    int* const points[] = {&save.EventMission1Point, &save.EventMission2Point, &save.EventMission3Point, &save.EventMission4Point};
    return *points[static_cast<int>(_type) - 1];
}

std::vector<std::string>& EventMissionHelper::Taken()
{
    SaveUserInfo& save = Save();
    std::vector<std::string>* const lists[] = {&save.GotEventMission1RewardList, &save.GotEventMission2RewardList,
                                               &save.GotEventMission3RewardList, &save.GotEventMission4RewardList};
    return *lists[static_cast<int>(_type) - 1];
}

std::vector<EventMissionRewardInfo> EventMissionHelper::Steps()
{
    return EventMissionRewardTable::Instance()->GetEventMissionRewardInfoList(_type);
}

void EventMissionHelper::GetEventMissionPoint(EventMissionPointType type)
{
    const int points = IsEventMission() ? Value(type) : 0;
    if (points == 0)
        return;
    Points() += points;
    const int race = static_cast<int>(_type);
    if (points > 0)
        HudBanner::Tell({.kind = HudBanner::Kind::Points,
                         .icon = "img_event_get_01",
                         .text = Text(race == 1 ? "UIMenu/EventMission_Get" : Format("UIMenu/EventMission{0}_Get", race)),
                         .gain = Format("X{0}", points)});
}

bool EventMissionHelper::HasStepsLeft()
{
    return IsEventMission() && Taken().size() < Steps().size();
}

bool EventMissionHelper::IsGetReward()
{
    if (!IsEventMission())
        return false;
    const auto steps = Steps();
    return std::ranges::any_of(steps, [](const EventMissionRewardInfo& step)
                               { return step.ClearPoint <= Points() && std::ranges::count(Taken(), step.EventMissionRewardId) == 0; });
}

bool EventMissionHelper::IsGetAbleHalloweenTodayEventReward()
{
    return !Save().IsGetEventMission2Reward && IsOpen(GameMaster::instance->HalloweenTodayEvent());
}
