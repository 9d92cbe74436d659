#include "engine/picture/Atmosphere.h"

#include "engine/base/PerRun.h"

LAYOUT(Atmosphere, moonColour, moonlight, lightAbove, lightBelow, skylight, rim, skyTop, skyMiddle, skyHorizon, haze, hazeStart, hazeEnd,
       shadowDistance, shadowStrength, exposure);

namespace
{
PerRun<std::vector<Atmosphere*>> atmospheres;
}

Atmosphere* Atmosphere::Current()
{
    return atmospheres->empty() ? nullptr : atmospheres->back();
}

void Atmosphere::OnEnable()
{
    atmospheres->push_back(this);
}

void Atmosphere::OnDisable()
{
    std::erase(*atmospheres, this);
}

Vector3 Atmosphere::MoonlightFall() const
{
    return Owner() ? Owner()->Forward() : Vector3(0.45f, -0.78f, 0.43f);
}
