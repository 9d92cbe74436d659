#pragma once

#include "engine/Std.h"

struct TaskFrame;

// What can go away while others hold it: objects and components. Hold it by Ref<T>.
class Entity
{
public:
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;

    bool IsDestroyed() const { return _generations[_slot] != _generation; }

protected:
    Entity();
    virtual ~Entity();

    // From here on every Ref to this reads as empty. Its tasks end; the memory goes at the end of the frame.
    void Expire();

private:
    template <class T>
    friend class Ref;
    friend class Scheduler;
    friend class World;
    friend struct TaskFrame;

    static uint32_t* _generations;    // by slot; a slot's number changes when what it names is destroyed

    uint32_t _slot;
    uint32_t _generation;
    TaskFrame* _frames = nullptr;    // the running tasks that are methods of this
    int _keepers = 0;                // tasks that outlive it and still need its memory
};

struct EmptyRefError : std::logic_error
{
    explicit EmptyRefError(const std::type_info& type);
};

// Holds an entity that may be destroyed at any time. It reads as empty from that moment on; using it then throws.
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
