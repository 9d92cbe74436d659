#include "game/core/ActorHold.h"

#include "engine/base/ResetOnRestart.h"

namespace
{
ResetOnRestart<std::vector<Ref<Object>>> held;    // once for each hold
}

ActorHold::ActorHold(Object* actor) : _actor(actor)
{
    held->push_back(_actor);
}

ActorHold::~ActorHold()
{
    if (const auto own = std::ranges::find(*held, _actor); own != held->end())
        held->erase(own);
}

bool ActorHold::IsHeld(const Object* actor)
{
    return std::ranges::any_of(*held, [&](const Ref<Object>& one) { return one.Get() == actor; });
}
