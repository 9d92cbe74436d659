#pragma once

#include "engine/motion/Tween.h"
#include "engine/tasks/Task.h"

class Object;

// A piece of behaviour that is added to an object. Subclasses override only the callbacks that they need.
class Component : public Entity, public Tweenable<Component>
{
public:
    // Creates a component that isn't on an object yet. Also finds out whether T overrides OnUpdate and OnLateUpdate: functions that aren't
    // overridden are never called, which saves time.
    template <class T, class... Arguments>
    static T* New(Arguments&&... arguments)
    {
        auto* made = new T(std::forward<Arguments>(arguments)...);
        Component& component = *made;
        // `&T::OnUpdate` is a pointer to a member of Component only if T doesn't override OnUpdate.
        component._hasUpdate = !requires { requires std::same_as<decltype(&T::OnUpdate), void (Component::*)()>; };
        component._hasLateUpdate = !requires { requires std::same_as<decltype(&T::OnLateUpdate), void (Component::*)()>; };
        return made;
    }

    Object* Owner() const { return _owner; }    // the object that has this component

    bool IsActiveInHierarchy() const;    // returns whether the object is active; the component itself may still be disabled

    bool IsEnabled() const { return _isEnabled; }

    void SetEnabled(bool isEnabled);

    template <class T>
    T* GetComponent() const;

    void DestroyMe();    // destroys the whole object, with all its components and children

    // Calls `call` once, after this number of seconds, unless the component is destroyed or the returned task is killed first.
    TaskHandle Invoke(double seconds, std::function<void()> call);

    // Calls `call` repeatedly, at intervals of this number of seconds, until the component is destroyed or the returned task is killed.
    TaskHandle Repeat(double seconds, std::function<void()> call);

protected:
    virtual void OnCreate() {}    // called once, as soon as the object is active: usually inside the call to AddComponent

    virtual void OnEnable() {}    // called when the component is enabled or its object activated, once both are true

    virtual void OnStart() {}    // called once, before the first OnUpdate; by then, the whole layout has been created

    virtual void OnUpdate() {}    // called every frame

    virtual void OnLateUpdate() {}    // called every frame, after all OnUpdate calls, tweens, tasks and animations

    virtual void OnDisable() {}    // called when the component is disabled or its object deactivated, and before it is destroyed

    virtual void OnDestroy() {}    // called once, just before the component is destroyed; not called if the object was never active

    virtual void OnPause(bool) {}    // called on active objects when the game goes to the background (true) or returns from it (false)

    virtual void OnQuit() {}    // called on active objects when the game ends, while all objects still exist

private:
    friend class App;
    friend class Object;
    friend class World;

    Task _invoke(double seconds, std::function<void()> call);
    Task _repeat(double seconds, std::function<void()> call);

    Object* _owner = nullptr;
    Component* _next = nullptr;    // the next component of the same object
    int _updateIndex = -1;         // index in World's list of components that get OnUpdate; -1 if not listed
    int _lateUpdateIndex = -1;     // index in World's list of components that get OnLateUpdate; -1 if not listed
    bool _isEnabled = true;
    bool _isCreated = false;
    bool _isLive = false;    // true between OnEnable and OnDisable
    bool _isStarted = false;
    bool _hasUpdate = true;    // whether the class overrides OnUpdate
    bool _hasLateUpdate = true;
};

// Describes a component class at run time, so that layouts can create components by class name.
struct ComponentKind
{
    const std::type_info& type;
    Component* (*make)();                            // `nullptr` if the class is abstract or has no default constructor
    bool (*isBaseOf)(const Component& component);    // returns whether the component is of this class or a subclass

    template <class T>
    static ComponentKind Of()
    {
        ComponentKind kind{typeid(T), nullptr, [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; }};
        if constexpr (std::is_default_constructible_v<T>)
            kind.make = []() -> Component* { return Component::New<T>(); };
        return kind;
    }
};
