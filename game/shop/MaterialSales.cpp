#include "game/shop/MaterialSales.h"

#include "engine/storage/Preferences.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/PPManager.h"
#include "game/rules/RewardRules.h"
#include "game/shop/Purchase.h"
#include "game/tables/constants/MakingConstants.h"

namespace
{
void DrawMaterials()
{
    PPManager::SetCurrentMaterialShopList(MaterialShopTable::Instance()->GetMaterialShopInfoList());
    PPManager::SetCurrentGotMaterialShopList({});
}

// Returns false if the stored offer is damaged.
bool IsComplete(const std::vector<MaterialShopInfo>& materials)
{
    return materials.size() == MaterialShopTable::SlotCount &&
           std::ranges::none_of(materials,
                                [](const MaterialShopInfo& material) { return material.RewardInfo.RewardType == RewardType::None; });
}
}

Ticks MaterialSales::EndOfOffer()
{
    return MyDeviceTime::Started(PPManager::GetLastMaterialShopRefreshTime, PPManager::SetLastMaterialShopRefreshTime) +
           MakingConstants::Instance()->MaterialShopRefreshTime * TicksPerMinute;
}

MaterialSales::Offer MaterialSales::CurrentOffer()
{
    const Preferences::Transaction transaction;
    if (EndOfOffer() <= MyDeviceTime::DateTimeNow())
    {
        PPManager::SetLastMaterialShopRefreshTime(MyDeviceTime::DateTimeNow());
        DrawMaterials();
    }
    else if (!IsComplete(PPManager::GetCurrentMaterialShopList()))
        DrawMaterials();
    return {PPManager::GetCurrentMaterialShopList(), PPManager::GetCurrentGotMaterialShopList()};
}

bool MaterialSales::Take(int index)
{
    Offer offer = CurrentOffer();
    if (offer.IsTaken(index) || !Purchase::Pay(PriceOf(offer.materials[index])))
        return false;
    RewardRules::GetReward(offer.materials[index].RewardInfo, true);
    offer.taken.push_back(index);
    PPManager::SetCurrentGotMaterialShopList(std::move(offer.taken));
    return true;
}

int MaterialSales::AdsLeft()
{
    return std::max(MakingConstants::Instance()->MaterialShopADRefreshCount - PPManager::GetMaterialShopAdCount(), 0);
}

void MaterialSales::Refresh()
{
    DrawMaterials();
    PPManager::SetMaterialShopAdCount(PPManager::GetMaterialShopAdCount() + 1);
}
