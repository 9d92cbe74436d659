#pragma once

#include "engine/objects/World.h"

// Makes its object pulse once: it shrinks, then grows, and returns to a scale of 1.
class OnePumpingEffect : public Component
{
public:
    float minSize = 0.6f;    // smallest and largest scale during a pulse
    float maxSize = 1.4f;
    std::string popupName;    // if set, the effect ends when the popup with this name closes

    void OnPumping();

protected:
    Task _pump();

    double _pumpingTime = 0.2;    // duration of each change of scale, in seconds
};

// Makes its object pulse every few seconds.
class PumpingEffect : public OnePumpingEffect
{
public:
    double delayTime = 3;      // seconds between pulses
    bool isDisable = false;    // true pauses the effect
    bool isStart = true;       // if false, other code has to start the effect by running _Init
    TaskHandle CoroutineHandle;

    Task _Init();

protected:
    void OnStart() override;
};
