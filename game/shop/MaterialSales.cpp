#include "game/shop/MaterialSales.h"

#include "engine/storage/Preferences.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/PPManager.h"
#include "game/rules/RewardRules.h"
#include "game/shop/Purchase.h"
#include "game/tables/constants/MakingConstants.h"

namespace
{
void LayOut()
{
    PPManager::SetCurrentMaterialShopList(MaterialShopTable::Instance()->GetMaterialShopInfoList());
    PPManager::SetCurrentGotMaterialShopList({});
}

bool IsWhole(const std::vector<MaterialShopInfo>& things)
{
    return things.size() == MaterialShopTable::SlotCount &&
           std::ranges::none_of(things, [](const MaterialShopInfo& thing) { return thing.RewardInfo.RewardType == RewardType::None; });
}
}

Ticks MaterialSales::EndOfOffer()
{
    return MyDeviceTime::Started(PPManager::GetLastMaterialShopRefreshTime, PPManager::SetLastMaterialShopRefreshTime) +
           MakingConstants::Instance()->MaterialShopRefreshTime * TicksPerMinute;
}

MaterialSales::Offer MaterialSales::Now()
{
    const Preferences::Transaction transaction;
    if (EndOfOffer() <= MyDeviceTime::DateTimeNow())
    {
        PPManager::SetLastMaterialShopRefreshTime(MyDeviceTime::DateTimeNow());
        LayOut();
    }
    else if (!IsWhole(PPManager::GetCurrentMaterialShopList()))
        LayOut();
    return {PPManager::GetCurrentMaterialShopList(), PPManager::GetCurrentGotMaterialShopList()};
}

bool MaterialSales::Take(int place)
{
    Offer offer = Now();
    if (offer.IsTaken(place) || !Purchase::Pay(PriceOf(offer.things[place])))
        return false;
    RewardRules::GetReward(offer.things[place].RewardInfo, true);
    offer.taken.push_back(place);
    PPManager::SetCurrentGotMaterialShopList(std::move(offer.taken));
    return true;
}

int MaterialSales::AdsLeft()
{
    return std::max(MakingConstants::Instance()->MaterialShopADRefreshCount - PPManager::GetMaterialShopAdCount(), 0);
}

void MaterialSales::BringOthers()
{
    LayOut();
    PPManager::SetMaterialShopAdCount(PPManager::GetMaterialShopAdCount() + 1);
}
