#include "game/ui/UntilPlayerIsFree.h"

#include "engine/input/Gestures.h"
#include "engine/input/Input.h"
#include "game/camera/MyCameraController.h"
#include "game/ui/BillboardUI.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"

bool IsPlayerFree()
{
    const Ref<PopupManager>& popups = PopupManager::instance;
    const Ref<MyCameraController>& camera = MyCameraController::instance;
    const bool isGardenShown = BillboardUI::AreInteractive() && !(camera && camera->IsMoving());
    return isGardenShown && popups && popups->IsRootPopup() && !popups->IsBackKeyBlocked() && !MessageTicker::IsBeingRead();
}

// Returns false in any frame in which the player taps or presses the back key. If a popup opened in such a frame, PopupManager would assume
// that the player had opened it, and accept taps on it too early.
bool UntilPlayerIsFree::IsNow()
{
    return IsPlayerFree() && Gestures::Up().empty() && !Input::WasPressed(Key::Back);
}
