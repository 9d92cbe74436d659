#pragma once

#include "engine/layout/Layout.h"

// Something that is only seen for a moment, like the sparks of a level-up. Its object is switched off in the layout.
class Flash : public Component
{
public:
    float time = 0.5f;    // seconds

    void Play();    // from its beginning, also while it can still be seen

private:
    TaskHandle _end;
};
