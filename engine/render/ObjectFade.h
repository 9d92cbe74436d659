#pragma once

#include "engine/objects/Listed.h"

// Lets its object fade with all that hangs on it: what it wears and holds, their lights, sparks, and the bubble over its head.
class ObjectFade : public Listed<ObjectFade>
{
public:
    float amount = 0;    // 0 hides nothing, 1 everything

    static float Visibility(const Object& object);    // how much of it one still sees, 0 to 1
};
