#include "engine/objects/Entity.h"

#include "engine/tasks/Scheduler.h"

#include <cxxabi.h>

namespace
{
struct Slots
{
    std::vector<uint32_t> generations;
    std::vector<uint32_t> free;
};

Slots& AllSlots()
{
    static auto* slots = new Slots;    // outlives every static Ref
    return *slots;
}

std::string ReadableName(const std::type_info& type)
{
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    return name ? name.get() : type.name();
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
    if (IsDestroyed())
        return;

    ++_generations[_slot];
    Scheduler::EndTasksOf(*this);
}

EmptyRefError::EmptyRefError(const std::type_info& type) : std::logic_error("used an empty Ref<" + ReadableName(type) + ">") {}
