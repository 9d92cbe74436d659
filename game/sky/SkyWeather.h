#pragma once

#include "engine/objects/Component.h"

// Rain or snow around the camera: it falls straight down, wherever one looks.
class SkyWeather : public Component
{
protected:
    void OnLateUpdate() override;
};
