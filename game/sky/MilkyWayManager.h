#pragma once

#include "engine/objects/Component.h"

// The Milky Way, which fades in when the scene starts.
class MilkyWayManager : public Component
{
public:
    static Ref<MilkyWayManager> instance;

    float defaultExposure = 0.2f;    // brightness after the fade-in; 0 is invisible

    void GalaxyExposuree(float fromValue, float toValue, float duration);    // changes the brightness over `duration` seconds

protected:
    void OnCreate() override;
    void OnStart() override;
};
