#include "game/tables/PremiumPassShopTable.h"

#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/tables/Bundle.h"

void PremiumPassShopTable::GetPremiumPass(const std::string& id) const
{
    GameData::instance->SaveUserInfo.PurchaseSeason = VelumeUtil::GetCurrentSeason();
    Bundle::Give(GetPremiumPassShopInfo(id).RewardInfoList, "vo_pack_achp");
}
