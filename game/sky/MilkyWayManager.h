#pragma once

#include "engine/objects/Component.h"

// The milky way, which comes out when the garden wakes.
class MilkyWayManager : public Component
{
public:
    static Ref<MilkyWayManager> instance;

    float defaultExposure = 0.2f;    // how bright it is

    void GalaxyExposuree(float fromValue, float toValue, float duration);

protected:
    void OnCreate() override;
    void OnStart() override;
};
