#pragma once

#include "engine/render/Particles.h"
#include "game/core/MyPauseObjects.h"
#include "game/effects/MyEffectType.h"

// A small particle effect in the 3D world. It pauses whenever the world does.
class MyEffect : public MyPauseParticleObject
{
public:
    MyEffectType EffectType{};    // None if the effect isn't pooled; it then destroys itself when it ends

    void Attach(Object* parent);    // also resets the position, rotation and scale to those in the effect's layout

    // Shows or hides the effect. Whenever it is shown, it plays from the start; if the world is paused, it waits until the pause is over.
    void SetActive(bool enable);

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
