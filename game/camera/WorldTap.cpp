#include "game/camera/WorldTap.h"

#include "engine/paths/PathAgent.h"
#include "game/camera/MyCameraController.h"
#include "game/camera/MyCinematicManager.h"
#include "game/ui/BillboardUI.h"
#include "game/ui/PopupManager.h"

bool AcceptWorldTap(Object* thing)
{
    const Ref<MyCameraController>& camera = MyCameraController::instance;
    if (!camera || !PopupManager::instance->IsRootPopup() || MyCinematicManager::IsRunning())
        return false;
    // The character or animal that was tapped last becomes the next photo's subject. Gifts and visitors, which have no PathAgent, may be
    // gone by then.
    if (thing->GetComponent<PathAgent>())
        camera->SetLastTargetTransform(thing);
    if (!BillboardUI::AreInteractive() && !camera->IsARModeOn)
        camera->SetOrbitTarget(false, thing);
    return BillboardUI::AreInteractive();
}
