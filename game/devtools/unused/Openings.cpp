/*
 * Adds two entries to the developer tools' page of unused features, each running its opening as a
 * task. The Moon opening enters the cinematic mode, moves the camera and the exposure, and then
 * gives both back. The default one hides the billboards while MyCinematicManager plays its own
 * cinematic.
 */
#include "engine/motion/Animator.h"
#include "engine/render/Atmosphere.h"
#include "game/astronomy/PlanetModel.h"
#include "game/camera/MyCameraController.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/ActorHold.h"
#include "game/devtools/Workshop.h"
#include "game/humans/MyHumanManager.h"
#include "game/sky/CelestialSphereController.h"
#include "game/tables/MyHumanMotion.h"
#include "game/ui/BillboardUI.h"

// Two opening cinematics that the game itself never plays.
namespace
{
Tween SetExposureSmooth(float exposure, double duration)
{
    // InQuint puts most of the change at the end: halfway through the time, only about 3% of it is
    // done.
    return Tween::Change(Atmosphere::Current(), &Atmosphere::exposure, exposure, duration).Ease(Easing::InQuint);
}

// Orbits the camera around the character, then tilts it up to the Moon.
Task SetCameraToIntroPos()
{
    const Ref<Object> pivot(MyCameraController::instance->OrbitPivot());
    // The yaw is read once, so that the second rotation changes only the pitch. From a yaw of 40,
    // the pivot turns to 70, then tilts to -20 while staying at 70.
    const float side = pivot->LocalAngles().y + 30;
    co_await pivot->RotateTo(Vector3(0, side, 0), 2).Ease(Easing::InOutQuad);
    co_await pivot->RotateTo(Vector3(-20, side, 0), 2).Ease(Easing::InOutQuad);
    CelestialSphereController::instance->SearchRotateAtSolar(static_cast<int>(PlanetType::Moon), SearchObjectHeightType::Top);
    co_await Seconds(0.5);
    co_await SetExposureSmooth(MyCinematicManager::instance->introPostExposureMoon, 1);
    co_await Seconds(3);
}

Task ShowMoonOpening()
{
    const MyCinematicManager::Running running;
    // Ends here before the camera, the character or the exposure has been touched.
    if (!running)
        co_return;
    MyCinematicManager& cinematics = *MyCinematicManager::instance;
    const Ref<Object> human(MyHumanManager::instance->GetHuman(AreaId::Area1)->Owner());
    const ActorHold hold(human.Get());
    // Must be read before SetCameraToIntroPos runs, because that ends with the exposure at
    // introPostExposureMoon.
    const float usualExposure = Atmosphere::Current()->exposure;
    co_await cinematics.CoEnterCinematicMode(human);
    human->GetComponent<Animator>()->Set("Motion", static_cast<float>(MyHumanMotion::LookUp));
    co_await cinematics.CoPlay(SetCameraToIntroPos(), "CMIP");
    // Not awaited, so leaving the cinematic mode doesn't wait for the second that this change
    // takes.
    SetExposureSmooth(usualExposure, 1);
    co_await cinematics.CoExitCinematicMode();
}

Task ShowDefaultOpening()
{
    BillboardUI::ShowAll(false);
    Atmosphere::Current()->exposure = Atmosphere::Dark;    // the cinematic fades in from a dark screen, as if a scene had just been loaded
    co_await MyCinematicManager::instance->StartCinematicDefault();
    BillboardUI::ShowAll(true);
}

const bool areRegistered = Workshop::Add({Workshop::Page::Unused, "Opening: default", [] { Run(ShowDefaultOpening()); }, true}) &&
                           Workshop::Add({Workshop::Page::Unused, "Opening: the Moon", [] { Run(ShowMoonOpening()); }, true});
}
