#include "game/camera/ZoomedOutLighting.h"

#include "engine/render/Atmosphere.h"
#include "game/camera/ZoomedOut.h"

LAYOUT(ZoomedOutLighting, moonlight, skylight, lamplight);

void ZoomedOutLighting::OnCreate()
{
    const auto* air = GetComponent<Atmosphere>();
    _nearMoonlight = air->moonlight;
    _nearSkylight = air->skylight;
    _nearLamplight = air->lamplight;
}

void ZoomedOutLighting::OnLateUpdate()
{
    auto* air = GetComponent<Atmosphere>();
    const float share = ZoomedOutShare();
    air->moonlight = glm::mix(_nearMoonlight, moonlight, share);
    air->skylight = glm::mix(_nearSkylight, skylight, share);
    air->lamplight = glm::mix(_nearLamplight, lamplight, share);
}
