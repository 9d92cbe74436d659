#include "game/humans/ReactionMyAction.h"

#include "game/effects/MyEffectManager.h"
#include "game/humans/MyHumanController.h"

Task ReactionMyAction::CoPlay()
{
    Object* head = _human.Bone("Point_head");
    _human.FacePlayer();
    _human.SetFace(_feeling.face);
    if (_feeling.effect != MyEffectType::None)
        _effect.emplace(_feeling.effect, head);
    if (_feeling.sparks)
        MyEffectManager::instance->GetInstanceEffect(*_feeling.sparks, head);
    _human.SetMotion(_feeling.motion);
    co_await Seconds(_feeling.seconds);
}

void ReactionMyAction::Exit()
{
    _human.SetFace(HumanFaceType::Default);
    _effect.reset();
}
