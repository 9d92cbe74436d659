#include "game/rules/DailyReset.h"

#include "game/core/PPManager.h"
#include "game/core/PeriodNotes.h"
#include "game/core/Save.h"

bool DailyReset::CheckCommonNewDay()
{
    SaveUserInfo& save = Save();
    if (!PeriodNotes::TurnTo("Day", PeriodNotes::Today(), save.LastDay, save.purchaseDayGoodsList))
        return false;

    PPManager::SetShareCount(0);
    PPManager::SetMaterialShopAdCount(0);
    PPManager::SetIsNoShowPremiumPass(false);
    PPManager::SetIsNoShowPopupFallEvent(false);
    PPManager::SetIsNoShowPopupBlackFridayEvent(false);
    PPManager::SetIsShowEventPackage(false);
    return true;
}
