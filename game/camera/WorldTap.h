#pragma once

#include "engine/objects/Object.h"

// Handles a tap on an object in the world, and returns whether the object should react to it. In photo mode, the object becomes the photo's
// subject instead. Behind a popup or during a cinematic, the tap has no effect.
//
//     if (!AcceptWorldTap(Owner()))
//         return;
bool AcceptWorldTap(Object* thing);
