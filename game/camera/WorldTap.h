#pragma once

#include "engine/objects/Object.h"

// Whether something in the garden answers a tap. While a photo is made it becomes the subject instead; behind a popup or in a sequence nobody means
// it.
//
//     if (!AcceptWorldTap(Owner()))
//         return;
bool AcceptWorldTap(Object* thing);
