#pragma once

#include "engine/layout/Layout.h"
#include "game/effects/MyEffect.h"

// Hands out the small effects of the world. Who shows one for a while takes a ShownEffect, which asks here and gives it back.
class MyEffectManager : public Component
{
public:
    static Ref<MyEffectManager> instance;

    Ref<MyEffect> GetEffect(MyEffectType effectType, Object* parent);    // nothing for None
    void ReturnEffect(Ref<MyEffect> effect);

    // It goes when it has ended; one that doesn't end is destroyed by whoever asked for it.
    Ref<Object> GetInstanceEffect(InstanceEffectType effectType, Object* parent);

    void ShowSpawnAreaEff();    // an area has grown

protected:
    void OnCreate() override;

private:
    MyEffect* GetCachedEffect(MyEffectType effectType, Object* parent);

    std::map<MyEffectType, std::vector<Ref<MyEffect>>> _effectCache;    // idle ones, the last that came back at the end
};
