#include "game/camera/NightFromAfar.h"

#include "engine/picture/Atmosphere.h"
#include "game/camera/FromAfar.h"

LAYOUT(NightFromAfar, moonlight, skylight, lamplight);

void NightFromAfar::OnCreate()
{
    const auto* air = GetComponent<Atmosphere>();
    _nearMoonlight = air->moonlight;
    _nearSkylight = air->skylight;
    _nearLamplight = air->lamplight;
}

void NightFromAfar::OnLateUpdate()
{
    auto* air = GetComponent<Atmosphere>();
    const float share = ShareFromAfar();
    air->moonlight = glm::mix(_nearMoonlight, moonlight, share);
    air->skylight = glm::mix(_nearSkylight, skylight, share);
    air->lamplight = glm::mix(_nearLamplight, lamplight, share);
}
