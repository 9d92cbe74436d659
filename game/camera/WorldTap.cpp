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
    if (thing->GetComponent<PathAgent>())
        camera->SetLastTargetTransform(thing);    // a photo begins with who was touched last; gifts and visitors are gone by then
    if (!BillboardUI::AreInteractive() && !camera->IsARModeOn)
        camera->SetOrbitTarget(false, thing);
    return BillboardUI::AreInteractive();
}
