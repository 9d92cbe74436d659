#include "game/tables/MaterialTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(MaterialTable, MaterialTableInfo);

void MaterialTable::OnLoaded()
{
    _common = Where([](const MaterialTableInfo& info) { return info.HumanCharId == "All"; });
}
