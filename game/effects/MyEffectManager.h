#pragma once

#include "engine/layout/Layout.h"
#include "game/effects/MyEffect.h"

// A pool of small particle effects in the 3D world. To show an effect for a while, use a ShownEffect, which takes it from this pool and
// returns it afterwards.
class MyEffectManager : public Component
{
public:
    static Ref<MyEffectManager> instance;

    Ref<MyEffect> GetEffect(MyEffectType effectType, Object* parent);    // returns an empty Ref for None
    void ReturnEffect(Ref<MyEffect> effect);                             // hides the effect and keeps it for reuse

    // Creates an effect that isn't pooled. It destroys itself when it ends. Looping effects never end, so the caller must destroy them.
    Ref<Object> GetInstanceEffect(InstanceEffectType effectType, Object* parent);

    // Celebrates something new on the island, such as an area or a decoration: ribbons fall in front of the camera, and the device
    // vibrates.
    void ShowSpawnAreaEff();

protected:
    void OnCreate() override;

private:
    MyEffect* GetCachedEffect(MyEffectType effectType, Object* parent);

    std::map<MyEffectType, std::vector<Ref<MyEffect>>> _effectCache;    // hidden effects that can be reused
};
