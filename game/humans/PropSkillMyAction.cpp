#include "game/humans/PropSkillMyAction.h"

#include "game/camera/MyCameraController.h"
#include "game/camera/MyCinematicManager.h"
#include "game/ui/SoundManager.h"
#include "game/world/SpecialLandPropManager.h"

Task TailorSkillMyAction::Show()
{
    SpecialLandPropManager::instance->CallTailorMannequin(_human.Owner());
    co_await Seconds(1);
    if (HasCamera())
        MyCinematicManager::instance->ComeCloser(0.8);    // moves the camera to where the mannequin doesn't block its view
    _human.SetMotion(MyHumanMotion::Tailor);
    co_await Seconds(2);
}

Task TrainSkillMyAction::Show()
{
    _human.SetMotion(MyHumanMotion::TrainDeputy);
    co_await Seconds(2);
    TrainController& train = *SpecialLandPropManager::instance->GetTrainController();
    SoundManager::Play(UISoundType::sfx_traindeputy_go);

    // Moves the camera to `figure`, unless the player has skipped the skill's cinematic.
    MyCameraController& camera = *MyCameraController::instance;
    const auto show = [&](Object* figure)
    {
        if (!HasCamera())
            return;
        camera.SetOrbitTarget(false, figure);
        MyCinematicManager::instance->ComeCloser(1.5);
    };
    show(train.TrainCamFocus());
    std::optional<QuickFollow> quick(std::in_place, camera);
    co_await Until([&train] { return train.IsTrainRunning(); });
    co_await Until([&train] { return !train.IsTrainRunning() || train.CurrentMotionNormalizedTime() >= 0.75f; });
    quick.reset();
    show(_human.Owner());
    co_await Seconds(2);
}
