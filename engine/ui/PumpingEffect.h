#pragma once

#include "engine/objects/World.h"

// Lets its object pulse once: a little smaller, larger, and back.
class OnePumpingEffect : public Component
{
public:
    float minSize = 0.6f;
    float maxSize = 1.4f;
    std::string popupName;    // whose end ends it too

    void OnPumping();

protected:
    Task _pump();

    double _pumpingTime = 0.2;    // seconds a step takes
};

// Lets it pulse again and again.
class PumpingEffect : public OnePumpingEffect
{
public:
    double delayTime = 3;    // seconds between two
    bool isDisable = false;
    bool isStart = true;    // false: its owner starts _Init
    TaskHandle CoroutineHandle;

    Task _Init();

protected:
    void OnStart() override;
};
