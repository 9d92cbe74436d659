#include "game/effects/ShownEffect.h"

#include "game/effects/MyEffectManager.h"

ShownEffect::ShownEffect(MyEffectType type, Object* parent, float height) : _effect(MyEffectManager::instance->GetEffect(type, parent))
{
    _effect->Owner()->SetLocalPosition(_effect->Owner()->LocalPosition() + Vector3(0, height, 0));
}

void ShownEffect::Hide()
{
    if (_effect && MyEffectManager::instance)
        MyEffectManager::instance->ReturnEffect(std::exchange(_effect, {}));
}
