#pragma once

#include "engine/objects/Object.h"

// Reserves a character or an animal for one feature. Other features check IsHeld() and leave a reserved actor alone: they don't move it,
// speak to it or send it away. Keep the ActorHold in the coroutine that uses the actor, so that the actor is released however the coroutine
// ends. An actor with several holds is free once the last one is released.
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
