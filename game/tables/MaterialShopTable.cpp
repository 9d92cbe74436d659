#include "game/tables/MaterialShopTable.h"

#include "engine/base/Random.h"
#include "game/tables/ReadTable.h"

READ_TABLE(MaterialShopTable, MaterialShopInfo);

std::vector<MaterialShopInfo> MaterialShopTable::GetMaterialShopInfoList() const
{
    std::vector<MaterialShopInfo> offers;
    for (int slot = 1; slot <= SlotCount; ++slot)
    {
        const std::vector<MaterialShopInfo> goods = Where([slot](const MaterialShopInfo& info) { return info.Slot == slot; });
        const int index = Random::Range(0, static_cast<int>(goods.size()));
        offers.push_back(goods.empty() ? MaterialShopInfo() : goods[index]);
    }
    return offers;
}
