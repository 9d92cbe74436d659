#pragma once

#include "engine/objects/World.h"

// Shakes its object every few seconds, to draw the player's attention. Don't use it on rotated objects, because each shake ends with a
// rotation of 0.
class ShakeEffect : public Component
{
public:
    double delayTime = 3;      // seconds between shakes
    std::string popupName;     // if set, the effect ends when the popup with this name closes
    bool isDisable = false;    // true pauses the effect

protected:
    void OnStart() override;

    virtual bool IsToShake() const { return !isDisable && IsActiveInHierarchy(); }

    Task _shake();

private:
    double _shakeTime = 0.1;    // seconds per swing
    float _shakeAngle1 = 10;    // degrees
    float _shakeAngle2 = -10;
};

// A ShakeEffect that other code can end, by calling CoroutineHandle.Kill().
class ShakeEffectEx : public ShakeEffect
{
public:
    TaskHandle CoroutineHandle;

protected:
    void OnStart() override;
};
