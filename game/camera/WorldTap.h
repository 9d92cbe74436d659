#pragma once

#include "engine/objects/Object.h"

// Handles a tap on an object in the world. Returns true if the object should react to the tap. Returns false while a popup is open or a
// cinematic is running. In photo mode, makes the object the photo's subject and returns false.
//
//     if (!AcceptWorldTap(Owner()))
//         return;
bool AcceptWorldTap(Object* thing);
