#include "game/effects/MyEffectManager.h"

#include "engine/render/Camera.h"
#include "game/core/MyUtils.h"

LAYOUT(MyEffectManager);

Ref<MyEffectManager> MyEffectManager::instance;

namespace
{
MyEffect* Make(std::string_view layout, Object* parent)
{
    return Layout::Create(layout, parent)->AddComponent<MyEffect>();
}
}

void MyEffectManager::OnCreate()
{
    if (!instance)
        instance = this;
}

Ref<MyEffect> MyEffectManager::GetEffect(MyEffectType effectType, Object* parent)
{
    if (effectType == MyEffectType::None)
        return {};
    if (MyEffect* cached = GetCachedEffect(effectType, parent))
        return cached;

    MyEffect* effect = Make(EnumName(effectType), parent);
    effect->EffectType = effectType;
    return effect;
}

MyEffect* MyEffectManager::GetCachedEffect(MyEffectType effectType, Object* parent)
{
    std::vector<Ref<MyEffect>>& idle = _effectCache[effectType];
    if (idle.empty())
        return nullptr;

    MyEffect* effect = idle.back().Get();
    idle.pop_back();
    if (parent)
        effect->Attach(parent);
    effect->SetActive(true);
    return effect;
}

void MyEffectManager::ReturnEffect(Ref<MyEffect> effect)
{
    if (!effect)
        return;    // the effect was destroyed along with its parent
    if (effect->EffectType == MyEffectType::None)
        return World::Destroy(effect->Owner());

    effect->SetActive(false);
    effect->Owner()->SetParent(Owner());
    _effectCache[effect->EffectType].push_back(effect);
}

Ref<Object> MyEffectManager::GetInstanceEffect(InstanceEffectType effectType, Object* parent)
{
    return Make(EnumName(effectType), parent)->Owner();
}

void MyEffectManager::ShowSpawnAreaEff()
{
    MyUtils::PlayHapticSuccess();
    if (const Camera* camera = Camera::Main())
        Make(EnumName(MyEffectType::AreaLevelUpAfter), camera->Owner());
}
