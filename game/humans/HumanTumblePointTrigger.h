#pragma once

#include "engine/physics/Collider.h"

// A place on a path where one may stumble.
class HumanTumblePointTrigger : public Volume
{
protected:
    void OnEnter(Object* walker) override;
};
