#include "engine/picture/Veil.h"

#include "engine/objects/Object.h"

float Veil::Seen(const Object& object)
{
    float seen = 1;
    for (const Veil* veil : All())
        if (object.IsChildOf(veil->Owner()))
            seen *= 1 - veil->thickness;
    return seen;
}
