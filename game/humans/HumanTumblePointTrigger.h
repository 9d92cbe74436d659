#pragma once

#include "engine/physics/Collider.h"

// A place on a path where characters sometimes fall over: see MyHumanController::OnTumblePointEnter.
class HumanTumblePointTrigger : public TriggerVolume
{
public:
    bool isForNewcomers = false;    // true if only a character who has just moved in falls here

protected:
    void OnEnter(Object* walker) override;
};
