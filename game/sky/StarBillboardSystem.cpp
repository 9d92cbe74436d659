#include "game/sky/StarBillboardSystem.h"

#include "engine/render/Camera.h"
#include "game/camera/MyCameraController.h"
#include "game/sky/CelestialSphereController.h"

LAYOUT(StarBillboardSystem);

void StarBillboardSystem::Attach(Object* flat)
{
    flat->SetLocalRotation(_rotation);
    _flats.emplace_back(flat);
}

void StarBillboardSystem::UpdateBillboardRotate()
{
    const Camera* camera = Camera::Main();
    const auto& sky = CelestialSphereController::instance;
    if (!camera || !sky)
        return;

    const auto& cameraController = MyCameraController::instance;
    // In AR mode, names stay horizontal if the player tilts the phone sideways.
    const bool isArMode = cameraController && cameraController->IsARModeOn;
    const Vector3 up = isArMode ? Vector3(0, 1, 0) : camera->Owner()->Up();
    _rotation = glm::inverse(sky->Owner()->Rotation()) * glm::quatLookAtLH(camera->Owner()->Forward(), up);
    std::erase(_flats, nullptr);
    for (const Ref<Object>& flat : _flats)
        if (flat->IsActive())
            flat->SetLocalRotation(_rotation);
}

void StarBillboardSystem::OnLateUpdate()
{
    UpdateBillboardRotate();
}
