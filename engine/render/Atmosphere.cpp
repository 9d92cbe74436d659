#include "engine/render/Atmosphere.h"

LAYOUT(Atmosphere, moonColour, moonlight, lightAbove, lightBelow, skylight, rim, lamplight, skyTop, skyMiddle, skyHorizon, haze, hazeStart,
       hazeEnd, shadowDistance, shadowStrength, exposure);

// Scenes without an Atmosphere use a default one. It has no object, so its moonlight falls in a fixed direction.
Vector3 Atmosphere::MoonlightDirection() const
{
    return Owner() ? Owner()->Forward() : Vector3(0.45f, -0.78f, 0.43f);
}
