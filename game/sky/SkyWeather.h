#pragma once

#include "engine/objects/Component.h"

// Rain or snow around the camera. The object follows the camera's position but not its rotation, so that rain and snow fall straight down.
class SkyWeather : public Component
{
protected:
    void OnLateUpdate() override;
};
