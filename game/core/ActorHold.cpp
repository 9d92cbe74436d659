#include "game/core/ActorHold.h"

#include "engine/base/ResetOnRestart.h"

namespace
{
ResetOnRestart<std::vector<Ref<Object>>> held;    // one entry per ActorHold, so an actor can appear several times
}

ActorHold::ActorHold(Object* actor) : _actor(actor)
{
    held->push_back(_actor);
}

ActorHold::~ActorHold()
{
    if (const auto entry = std::ranges::find(*held, _actor); entry != held->end())
        held->erase(entry);
}

bool ActorHold::IsHeld(const Object* actor)
{
    return std::ranges::any_of(*held, [&](const Ref<Object>& heldActor) { return heldActor.Get() == actor; });
}
