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
    // Make a character or an animal the subject of the next photo. Leave out anything without a PathAgent: a gift or a visitor, for
    // example, may be gone by then.
    if (thing->GetComponent<PathAgent>())
        camera->SetLastTargetTransform(thing);
    if (!BillboardUI::AreInteractive() && !camera->IsARModeOn)
        camera->SetOrbitTarget(false, thing);
    return BillboardUI::AreInteractive();
}
