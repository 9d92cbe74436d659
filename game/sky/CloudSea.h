#pragma once

#include "engine/objects/Component.h"

// Tints the clouds below the island with a blend of the horizon's colour and the Moon's.
class CloudSea : public Component
{
public:
    float moonlight = 0.45f;    // blends from the horizon's colour (0) to the Moon's (1)

protected:
    void OnLateUpdate() override;
};
