#include "game/tables/MissionTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(MissionTable, MissionInfo);

int MissionTable::GetMainMissionCount() const
{
    return static_cast<int>(std::ranges::count(Rows(), MissionCategory::Main, &MissionInfo::MissionCategory));
}
