#pragma once

#include "engine/device/Device.h"
#include "engine/objects/WorldTest.h"
#include "engine/render/Camera.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"

// A fixture with the whole sky. The camera is at the sky's centre and looks along the z axis. The sky's slow rotation is switched off.
class SkyTest : public WorldTest
{
protected:
    SkyTest() : camera(World::Create("MainCamera")->AddComponent<Camera>()->Owner())
    {
        Device::Current().timeZone.clear();    // the result must not depend on the computer's time zone
        Layout::Create("CelestialSphereController");
        sky = CelestialSphereController::instance.Get();
        manager = ConstellationManager::Instance();
        Advance(1 / 60.0);
        sky->DisableAutoRotate();
        manager->SetTwinkleLoop(false);
    }

    // Turns the camera to a constellation, then away from it by `offset`, in degrees.
    ConstellationController& LookAt(std::string_view id, Vector3 offset = {0, 0, 0})
    {
        ConstellationController* constellation = manager->GetConstellationObject(id, false);
        camera->LookAt(constellation->Owner()->Position());
        camera->Rotate(offset);
        manager->UpdateAllConstellation(true, false);
        return *constellation;
    }

    Object* camera;
    CelestialSphereController* sky;
    ConstellationManager* manager;
};
