#pragma once

#include "engine/objects/Component.h"

// The clouds on which the island floats have the colour of tonight's horizon.
class CloudSea : public Component
{
public:
    float moonlight = 0.45f;    // how much of it lies on them

protected:
    void OnLateUpdate() override;
};
