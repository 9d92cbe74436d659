#pragma once

#include "engine/render/Particles.h"
#include "game/core/MyPauseObjects.h"
#include "game/effects/MyEffectType.h"

// A small effect in the world. It stands still with it.
class MyEffect : public MyPauseParticleObject
{
public:
    MyEffectType EffectType{};    // None: it goes when it has ended

    void Attach(Object* parent);    // at the place below it that the layout says
    void SetActive(bool enable);    // it begins anew, in a paused world once that goes on

    bool activeSelf() const { return Owner()->IsActive(); }

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    Ref<Particles> _particleSystem;
    Vector3 _defaultLocalPosition{0};
    Quaternion _defaultLocalRotation{1, 0, 0, 0};
    Vector3 _defaultLocalScale{1};
};
