#include "game/tables/EventPackageShopTable.h"

#include "game/core/GameData.h"
#include "game/tables/Bundle.h"

void EventPackageShopTable::GetEventPackage(const std::string& id) const
{
    const EventPackageShopInfo& info = GetEventPackageShopInfo(id);
    Bundle::Give(info.RewardInfoList, "");
    if (info.LimitedType == LimitedType::Day)
        GameData::instance->SaveUserInfo.purchaseDayGoodsList.push_back(info.EventPackageShopId);
}
