#pragma once

#include "engine/objects/Object.h"
#include "game/tables/CameraFilterTable.h"

// What the photo mode's filters do to the picture: each lays one or more looks of content/effects over it, in its own colours.
class PhotoFilters
{
public:
    // On that camera. A look is made when it is first needed and then kept; filters that share one only give it other colours.
    static void Enable(Object& camera, CameraFilterType type, bool isOn);
};
