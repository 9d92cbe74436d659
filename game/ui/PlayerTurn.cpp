#include "game/ui/PlayerTurn.h"

#include "game/ui/BillboardUI.h"
#include "game/ui/PopupManager.h"

bool IsPlayerFree()
{
    const Ref<PopupManager>& popups = PopupManager::instance;
    const bool isGardenShown = BillboardUI::AreShown() && !BillboardUI::AreVeiled();
    return isGardenShown && popups && popups->IsRootPopup() && !popups->IsBackKeyHeld();
}
