#pragma once

#include "engine/motion/Animator.h"

// Shows a model that moves while its animations play, and a still copy of it, which is cheaper to draw, from then on.
class SimpleSwitchingStaticBatch : public Component
{
public:
    Ref<Object> _staticRoot;
    Ref<Object> _nonStaticRoot;
    std::vector<Ref<Animator>> _childAnimationList;

    void SetActive(bool enable);

private:
    Task _enable();

    TaskHandle _lastEnableHandle;
};
