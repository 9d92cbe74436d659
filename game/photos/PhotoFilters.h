#pragma once

#include "engine/objects/Object.h"
#include "game/tables/CameraFilterTable.h"

// Photo mode's filters. Each filter consists of one or more effects from content/effects, with its own colours.
class PhotoFilters
{
public:
    // Turns one of the camera's filters on or off. An effect is created when a filter first needs it. Other filters with the same effect
    // reuse it, with their own colours.
    static void Enable(Object& camera, CameraFilterType type, bool isOn);
};
