#pragma once

#include "engine/layout/Layout.h"

// An element that appears only for a moment, such as the sparks of a level-up. Its object must be inactive in the layout.
class Flash : public Component
{
public:
    float time = 0.5f;    // how long the object is shown, in seconds

    void Play();    // shows the object for `time` seconds; starts again if it is already shown

private:
    TaskHandle _end;
};
