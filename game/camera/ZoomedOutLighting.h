#pragma once

#include "engine/objects/Component.h"

// Darkens the night and brightens the lamps while the camera shows the whole island, so that the player sees which areas are inhabited. The
// fields are the values for that view. Near the ground, the object's Atmosphere uses its own values.
class ZoomedOutLighting : public Component
{
public:
    float moonlight = 0.62f;
    float skylight = 0.66f;
    float lamplight = 1.6f;

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    float _nearMoonlight = 0, _nearSkylight = 0, _nearLamplight = 0;
};
