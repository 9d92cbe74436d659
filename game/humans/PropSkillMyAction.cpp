#include "game/humans/PropSkillMyAction.h"

#include "game/camera/MyCameraController.h"
#include "game/ui/SoundManager.h"
#include "game/world/SpecialLandPropManager.h"

Task TailorSkillMyAction::Show()
{
    SpecialLandPropManager::instance->CallTailorMannequin(_human.Owner());
    co_await Seconds(1);
    _human.SetMotion(MyHumanMotion::Tailor);
    co_await Seconds(2);
}

Task TrainSkillMyAction::Show()
{
    _human.SetMotion(MyHumanMotion::TrainDeputy);
    co_await Seconds(2);
    TrainController& train = *SpecialLandPropManager::instance->GetTrainController();
    SoundManager::Play(UISoundType::sfx_traindeputy_go);

    // The camera is only taken along when it is here for this skill, and while it is.
    MyCameraController& camera = *MyCameraController::instance;
    const float zoom = camera.zoom;
    if (HasCamera())
    {
        camera.zoom = camera.zoomMax;
        camera.SetOrbitTarget(false, train.TrainCamFocus());
    }
    co_await Until([&train] { return train.IsTrainRunning(); });
    co_await Until([&train] { return !train.IsTrainRunning() || train.CurrentMotionNormalizedTime() >= 0.75f; });
    if (HasCamera())
    {
        camera.zoom = zoom;
        camera.SetOrbitTarget(false, _human.Owner());
    }
    co_await Seconds(1);
}
