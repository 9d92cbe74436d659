#include "game/tables/ConstellationsTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(ConstellationsTable, ConstellationsTableInfo);

int ConstellationsTable::GetListIndexForUI(const std::string& id) const
{
    const auto found = std::ranges::find(_shown, id, &ConstellationsTableInfo::ConstellationsId);
    return found == _shown.end() ? -1 : static_cast<int>(found - _shown.begin());
}

void ConstellationsTable::OnLoaded()
{
    _shown = Where([](const ConstellationsTableInfo& info) { return info.IsDisable; });
}
