#include "game/rules/HomeMissions.h"

#include "engine/layout/Value.h"
#include "game/core/GameData.h"
#include "game/rules/AnimalRules.h"
#include "game/tables/MissionTable.h"

namespace
{
// These look at how far the garden has come; all others count how often something was done.
bool IsAboutTheGarden(MissionType type)
{
    return type == MissionType::AreaOpen || type == MissionType::AreaLvUp || type == MissionType::ConstellationLab;
}

bool HasCounted(const MissionInfo& mission)
{
    int times = 0;
    return ParseValue(mission.MissionClearValue, times) && Save().MissionProgress >= times;
}
}

const MissionInfo& HomeMissions::CurrentMission()
{
    static const MissionInfo none;
    const std::vector<MissionInfo>& missions = MissionTable::Instance()->MissionTableList();
    const auto step = static_cast<size_t>(Save().MissionStep);
    return step < missions.size() ? missions[step] : none;
}

void HomeMissions::CheckMission(MissionType type, const std::string&, const std::string&, int count)
{
    if (type == CurrentMission().MissionType && !IsAboutTheGarden(type))
        Save().MissionProgress += count;
}

bool HomeMissions::IsWished(MissionType type, std::string_view value)
{
    const MissionInfo& mission = CurrentMission();
    return mission.MissionType == type && (value.empty() || mission.MissionClearValue == value) && !IsMissionDone();
}

bool HomeMissions::HasComeByItself()
{
    return CurrentMission().MissionType == MissionType::AnimalSpawn && !HasCounted(CurrentMission()) && !AnimalRules::CanAnybodyCome();
}

bool HomeMissions::IsMissionDone()
{
    const MissionInfo& mission = CurrentMission();
    switch (mission.MissionType)
    {
    case MissionType::None:
        return false;
    case MissionType::AreaOpen:
        return LevelOf(Save().GotAreaList, mission.MissionClearValue) > 0;
    case MissionType::AreaLvUp:
        return LevelOf(Save().GotAreaList, mission.MissionClearValue) >= mission.MissionClearCount;
    case MissionType::ConstellationLab:
        return LevelOf(Save().ConstellationLabList, mission.MissionClearValue) >= mission.MissionClearCount;
    default:
        return HasCounted(mission) || HasComeByItself();
    }
}

void HomeMissions::CheckAchieve(AchieveType type, int count)
{
    const auto achieve = std::ranges::find(Save().SaveAchieveList, type, &SaveAchieveInfo::Type);
    if (achieve != Save().SaveAchieveList.end() && !achieve->IsComplete)
        achieve->Progress += count;
}
