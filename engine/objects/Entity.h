#pragma once

#include "engine/Std.h"

struct Coroutine;

// The base class of objects and components. An entity may be destroyed while other code still refers to it, so hold entities by Ref<T>.
class Entity
{
public:
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;

    bool IsDestroyed() const { return _generations[_slot] != _generation; }

protected:
    Entity();
    virtual ~Entity();

    // Empties every Ref to this entity and ends its tasks. World frees the memory later.
    void Expire();

private:
    template <class T>
    friend class Ref;
    friend class Scheduler;
    friend class World;
    friend struct Coroutine;

    // Each entity occupies a slot, which a later entity may reuse. _generations holds a counter for each slot, which is incremented when
    // the entity in the slot is destroyed. A Ref remembers the counter, and is empty if the counter has changed since.
    static uint32_t* _generations;

    uint32_t _slot;
    uint32_t _generation;
    Coroutine* _coroutines = nullptr;    // linked list of the unfinished coroutines that are methods of this entity
    int _keepers = 0;                    // number of coroutines started with Outlive, which need this entity's memory until they end
};

struct EmptyRefError : std::logic_error
{
    explicit EmptyRefError(const std::type_info& type);
};

// A reference to an entity that may be destroyed at any time. Once that happens, the Ref is empty, and dereferencing it throws
// EmptyRefError.
template <class T>
class Ref
{
public:
    Ref() = default;

    Ref(std::nullptr_t) {}

    Ref(T* target) : _target(target)
    {
        if (const Entity* entity = target)
        {
            _slot = entity->_slot;
            _generation = entity->_generation;
        }
    }

    template <class U>
        requires(std::convertible_to<U*, T*> && !std::same_as<U, T>)
    Ref(const Ref<U>& other) : Ref(other.Get())
    {
    }

    T* Get() const { return _target && Entity::_generations[_slot] == _generation ? _target : nullptr; }

    T* operator->() const
    {
        if (T* target = Get())
            return target;
        throw EmptyRefError(typeid(T));
    }

    T& operator*() const { return *operator->(); }

    explicit operator bool() const { return Get() != nullptr; }

    bool operator==(const Ref& other) const { return Get() == other.Get(); }

    bool operator==(const T* other) const { return Get() == other; }

    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

private:
    T* _target = nullptr;
    uint32_t _slot = 0;
    uint32_t _generation = 0;
};
