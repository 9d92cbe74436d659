#pragma once

#include "engine/physics/Collider.h"

// A place on a path where characters sometimes fall over: see MyHumanController::OnTumblePointEnter.
class HumanTumblePointTrigger : public TriggerVolume
{
protected:
    void OnEnter(Object* walker) override;
};
