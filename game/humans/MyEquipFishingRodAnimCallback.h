#pragma once

#include "engine/motion/Animator.h"

// Hangs a fish on the line of its rod, from the bite until it slips off again.
class MyEquipFishingRodAnimCallback : public Component
{
protected:
    void OnUpdate() override;

private:
    Ref<Object> _fish;
};
