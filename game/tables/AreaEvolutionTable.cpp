#include "game/tables/AreaEvolutionTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(AreaEvolutionTable, AreaEvolutionInfo);

const AreaEvolutionInfo& AreaEvolutionTable::GetAreaEvolutionInfo(const std::string& areaId, int step) const
{
    const std::vector<AreaEvolutionInfo>& steps = _areas[areaId];
    return step < 1 || step > std::ssize(steps) ? Empty() : steps[step - 1];
}

int AreaEvolutionTable::GetHumanSkillStep(const std::string& areaId) const
{
    for (const AreaEvolutionInfo& info : _areas[areaId])
        if (info.RewardInfo.RewardType == RewardType::HumanSkillId)
            return info.Step;
    return 0;
}

void AreaEvolutionTable::OnLoaded()
{
    _areas.Make(Rows(), &AreaEvolutionInfo::AreaId);
    _areas.SortBy(&AreaEvolutionInfo::Step);
}
