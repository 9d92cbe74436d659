#include "game/tables/CustomizeTable.h"

#include "game/core/GameData.h"
#include "game/tables/ReadTable.h"

READ_TABLE(CustomizeTable, CustomizeInfo);

void CustomizeTable::GetCustomizeByAnimalSpawn(const std::string& id) const
{
    const CustomizeInfo& item = FindIf([&](const CustomizeInfo& info) { return info.UnLockValue == id; });
    std::vector<std::string>& owned = GameData::instance->SaveUserInfo.GotCustomizeList;
    if (!item.CustomizeId.empty() && std::ranges::find(owned, item.CustomizeId) == owned.end())
        owned.push_back(item.CustomizeId);
}
