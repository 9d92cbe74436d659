#pragma once

#include "engine/objects/Component.h"

// From afar the night lies deeper on the land, and its lamps shine brighter: so one sees where somebody is at home.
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
