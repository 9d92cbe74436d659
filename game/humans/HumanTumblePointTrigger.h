#pragma once

#include "engine/physics/Collider.h"

// A place on a path where one may stumble.
class HumanTumblePointTrigger : public TriggerVolume
{
protected:
    void OnEnter(Object* walker) override;
};
