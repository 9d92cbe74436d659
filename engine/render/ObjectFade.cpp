#include "engine/render/ObjectFade.h"

#include "engine/objects/Object.h"

float ObjectFade::Visibility(const Object& object)
{
    float opacity = 1;
    for (const ObjectFade* fade : All())
        if (object.IsChildOf(fade->Owner()))
            opacity *= 1 - fade->amount;
    return opacity;
}
