#pragma once

#include "engine/objects/Component.h"

// The clouds on which the island floats have the colour of tonight's horizon.
class CloudSea : public Component
{
protected:
    void OnLateUpdate() override;
};
