#include "game/effects/MyEffect.h"

void MyEffect::OnCreate()
{
    _particleSystem = Owner()->GetComponentInChildren<Particles>();
    _defaultLocalPosition = Owner()->LocalPosition();
    _defaultLocalRotation = Owner()->LocalRotation();
    _defaultLocalScale = Owner()->LocalScale();
}

void MyEffect::OnUpdate()
{
    const bool hasEnded = !_particleSystem->IsPlaying() && !_particleSystem->IsPaused();
    if (EffectType == MyEffectType::None && hasEnded)
        World::Destroy(Owner());
}

void MyEffect::Attach(Object* parent)
{
    Owner()->AttachTo(parent);
    Owner()->SetLocalPosition(_defaultLocalPosition);
    Owner()->SetLocalRotation(_defaultLocalRotation);
    Owner()->SetLocalScale(_defaultLocalScale);
}

void MyEffect::SetActive(bool enable)
{
    Owner()->SetActive(enable);
    if (enable && IsPauseAll)
        _particleSystem->Pause();
}
