#include "game/tables/ConstellationsLabTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(ConstellationsLabTable, ConstellationsLabTableInfo);

const ConstellationsLabTableInfo& ConstellationsLabTable::GetConstellationLabInfo(const std::string& constellationId, int step) const
{
    const std::vector<ConstellationsLabTableInfo>& steps = _constellations[constellationId];
    return step < 1 || step > std::ssize(steps) ? Empty() : steps[step - 1];
}

void ConstellationsLabTable::OnLoaded()
{
    _constellations.Make(Rows(), &ConstellationsLabTableInfo::ConstellationsId);
    _constellations.SortBy(&ConstellationsLabTableInfo::Step);
}
