#pragma once

#include "engine/objects/Object.h"
#include "game/tables/CameraFilterTable.h"

// Photo mode's filters. Each filter consists of one or more effects from content/effects, with its own colours.
class PhotoFilters
{
public:
    // Turns a filter on or off. To change the filter, turn the old one off first. Filters can share an effect, so turning the old one off
    // later could turn the new one off, too.
    static void Enable(Object& camera, CameraFilterType type, bool isOn);
};
