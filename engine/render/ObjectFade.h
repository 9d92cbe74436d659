#pragma once

#include "engine/objects/Listed.h"

// Fades an object along with everything attached to it, such as a character's clothes, held items, lights, particles and speech bubble.
class ObjectFade : public Listed<ObjectFade>
{
public:
    float amount = 0;    // 0 is fully visible, 1 invisible

    // Returns the opacity of an object, 0 to 1, according to the ObjectFades of the object and its ancestors.
    static float Visibility(const Object& object);
};
