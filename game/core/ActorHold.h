#pragma once

#include "engine/objects/Object.h"

// Says that a feature uses a figure of the world. Nobody else moves it, speaks to it or sends it away meanwhile. Keep the hold in the task that
// uses the figure: however that ends, the figure is free again, unless somebody else holds it too.
//
//     const ActorHold hold(cat);
//     …
//     if (ActorHold::IsHeld(Owner()))
//         return;    // a cinematic needs it
class ActorHold
{
public:
    explicit ActorHold(Object* actor);
    ~ActorHold();
    ActorHold(const ActorHold&) = delete;
    ActorHold& operator=(const ActorHold&) = delete;

    static bool IsHeld(const Object* actor);

private:
    Ref<Object> _actor;
};
