/*
 * Gives each entity a slot and raises the slot's counter when the entity expires, which empties
 * all Refs to it. If slot 3 goes from 1 to 2, its next entity takes 2, and old Refs holding 1 stay
 * empty.
 */
#include "engine/objects/Entity.h"

#include "engine/base/MyDebug.h"
#include "engine/tasks/Scheduler.h"

namespace
{
struct Slots
{
    std::vector<uint32_t> generations;
    std::vector<uint32_t> free;
};

Slots& AllSlots()
{
    static auto* slots = new Slots;    // never freed, because static variables may hold Refs until the program exits
    return *slots;
}
}

uint32_t* Entity::_generations = nullptr;

Entity::Entity()
{
    auto& [generations, free] = AllSlots();
    if (free.empty())
    {
        _slot = static_cast<uint32_t>(generations.size());
        generations.push_back(1);
        // Growing the vector may move its data, so the pointer that Refs read must be renewed.
        _generations = generations.data();
    }
    else
    {
        _slot = free.back();
        free.pop_back();
    }
    _generation = _generations[_slot];
}

Entity::~Entity()
{
    Expire();
    AllSlots().free.push_back(_slot);
}

void Entity::Expire()
{
    // The destructor also calls this, so an entity that has already expired must not count twice.
    if (IsDestroyed())
        return;

    ++_generations[_slot];
    Scheduler::EndTasksOf(*this);
}

EmptyRefError::EmptyRefError(const std::type_info& type)
    : std::logic_error("used an empty Ref<" + MyDebug::NameOf(type) + ">: it was never set, or its target was destroyed")
{
}
