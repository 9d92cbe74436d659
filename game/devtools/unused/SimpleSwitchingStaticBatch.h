#pragma once

#include "engine/motion/Animator.h"

// A component that shows an animated model, and replaces it with a static copy when all its animations have ended. The copy is faster to
// draw.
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
