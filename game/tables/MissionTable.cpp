#include "game/tables/MissionTable.h"

int MissionTable::GetMainMissionCount() const
{
    return static_cast<int>(std::ranges::count(Rows(), MissionCategory::Main, &MissionInfo::MissionCategory));
}
