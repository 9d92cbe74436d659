#include "game/humans/CommonSkillMyAction.h"

#include "game/camera/MyCinematicManager.h"
#include "game/humans/MyHumanController.h"
#include "game/ui/SoundManager.h"

namespace
{
void PlaySound(MyHumanMotion motion)
{
    static const std::map<MyHumanMotion, UISoundType> sounds{{MyHumanMotion::Raincoat, UISoundType::sfx_raincoat},
                                                             {MyHumanMotion::FortuneTeller, UISoundType::sfx_magichat},
                                                             {MyHumanMotion::PostMan, UISoundType::sfx_postman}};
    if (const auto sound = sounds.find(motion); sound != sounds.end())
        SoundManager::instance->PlayUISFX(sound->second);
}
}

Task CommonSkillMyAction::CoPlay()
{
    _human.SetPlaySpeedMode(MoveMode::Fast);
    if (_isUsingCamera)
        co_await MyCinematicManager::instance->CoShowCinematicEnterUseHumanSkill(_human.Owner());
    _human.SetFace(HumanFaceType::Fever);
    co_await GoThere();

    _glow.emplace(MyEffectType::HumanSkill, _human.Bone("Point_chest"));
    co_await Show();
    ReleaseCamera();
}

Task CommonSkillMyAction::Show()
{
    const MyHumanMotion motion = _human.MotionAt(*_point);
    PlaySound(motion);
    co_await _human.CoPerform(motion, 1);
    co_await Seconds(1.5);    // some are so short that nobody would see them
}

void CommonSkillMyAction::Exit()
{
    ReleaseCamera();
    _glow.reset();
    _human.SetPlaySpeedMode(MoveMode::Normal);
    _human.SetFace(HumanFaceType::Default);
}

bool CommonSkillMyAction::HasCamera() const
{
    return _isUsingCamera && MyCinematicManager::instance->IsShowingSkillOf(_human.Owner());
}

void CommonSkillMyAction::ReleaseCamera()
{
    if (std::exchange(_isUsingCamera, false))
        MyCinematicManager::instance->ShowCinematicExitUseHumanSkill(_human.Owner());
}
