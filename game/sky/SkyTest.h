#pragma once

#include "engine/device/Device.h"
#include "engine/objects/WorldTest.h"
#include "engine/render/Camera.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"

// The whole sky, which stands still, and a camera in its middle that looks along z.
class SkyTest : public WorldTest
{
protected:
    SkyTest() : camera(World::Create("MainCamera")->AddComponent<Camera>()->Owner())
    {
        Device::Current().timeZone.clear();    // wherever the machine stands
        Layout::Create("CelestialSphereController");
        sky = CelestialSphereController::instance.Get();
        manager = ConstellationManager::Instance();
        Advance(1 / 60.0);
        sky->DisableAutoRotate();
        manager->SetTwinkleLoop(false);
    }

    // Turns the camera towards a figure.
    ConstellationController& LookAt(std::string_view figure, Vector3 aside = {0, 0, 0})
    {
        ConstellationController* constellation = manager->GetConstellationObject(figure, false);
        camera->LookAt(constellation->Owner()->Position());
        camera->Rotate(aside);
        manager->UpdateAllConstellation(true, false);
        return *constellation;
    }

    Object* camera;
    CelestialSphereController* sky;
    ConstellationManager* manager;
};
