#include "game/tables/MaterialTable.h"

void MaterialTable::OnLoaded()
{
    _common = Where([](const MaterialTableInfo& info) { return info.HumanCharId == "All"; });
}
