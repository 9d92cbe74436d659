#pragma once

#include "engine/layout/Layout.h"

// The band of light across the sky: around this object's y, widest towards its z. Turn it with the stars.
class MilkyWay : public Component
{
public:
    float exposure = 0.2f;    // how bright; 0 is not there

    static MilkyWay* Current();    // nothing when there is none

protected:
    void OnEnable() override;
    void OnDisable() override;
};
