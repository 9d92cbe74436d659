#include "game/rules/DailyReset.h"

#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/PPManager.h"

bool DailyReset::IsToday(Ticks moment)
{
    return moment / TicksPerDay == MyDeviceTime::DateTimeNow() / TicksPerDay;
}

bool DailyReset::CheckCommonNewDay()
{
    SaveUserInfo& save = GameData::instance->SaveUserInfo;
    if (IsToday(save.LastDay))
        return false;
    const Ticks before = std::exchange(save.LastDay, MyDeviceTime::DateTimeNow());
    if (before > save.LastDay)
        return false;

    save.purchaseDayGoodsList.clear();
    PPManager::SetShareCount(0);
    PPManager::SetMaterialShopAdCount(0);
    PPManager::SetIsNoShowPremiumPass(false);
    PPManager::SetIsNoShowPopupFallEvent(false);
    PPManager::SetIsNoShowPopupBlackFridayEvent(false);
    PPManager::SetIsShowEventPackage(false);
    return true;
}
