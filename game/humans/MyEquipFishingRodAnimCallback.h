#pragma once

#include "engine/motion/Animator.h"

// Shows a fish on a fishing rod's line, from the moment it bites until it slips off again.
class MyEquipFishingRodAnimCallback : public Component
{
protected:
    void OnUpdate() override;

private:
    Ref<Object> _fish;
};
