#pragma once

#include "engine/objects/World.h"

// Rocks its object every few seconds to catch the player's eye.
class ShakeEffect : public Component
{
public:
    double delayTime = 3;     // seconds between two shakes
    std::string popupName;    // whose end ends it too
    bool isDisable = false;

protected:
    void OnStart() override;

    virtual bool IsToShake() const { return !isDisable && IsActiveInHierarchy(); }

    Task _shake();

private:
    double _shakeTime = 0.1;    // seconds a swing takes
    float _shakeAngle1 = 10;    // degrees
    float _shakeAngle2 = -10;
};

// The same, for an owner who ends it before its object goes.
class ShakeEffectEx : public ShakeEffect
{
public:
    TaskHandle CoroutineHandle;

protected:
    void OnStart() override;
};
