#pragma once

#include "engine/motion/Tween.h"
#include "engine/tasks/Task.h"

class Object;

// A piece of behaviour on an object. Override only the callbacks that the feature needs.
class Component : public Entity, public Tweenable<Component>
{
public:
    // How components are made: it sees which steps their class has, so that the others cost nothing. (Only what the class does not
    // override is within reach here.)
    template <class T, class... Arguments>
    static T* New(Arguments&&... arguments)
    {
        auto* made = new T(std::forward<Arguments>(arguments)...);
        Component& component = *made;
        component._isUpdating = !requires { requires std::same_as<decltype(&T::OnUpdate), void (Component::*)()>; };
        component._isLateUpdating = !requires { requires std::same_as<decltype(&T::OnLateUpdate), void (Component::*)()>; };
        return made;
    }

    Object* Owner() const { return _owner; }

    bool IsActiveInHierarchy() const;

    bool IsEnabled() const { return _isEnabled; }

    void SetEnabled(bool isEnabled);

    template <class T>
    T* GetComponent() const;

    void DestroyMe();    // the object, with everything on it

    // Calls after a delay, unless this is destroyed before. The handle ends it early.
    TaskHandle Invoke(double seconds, std::function<void()> call);

    // Calls again and again, with that pause before each time, until this is destroyed or the handle ends it.
    TaskHandle Repeat(double seconds, std::function<void()> call);

protected:
    virtual void OnCreate() {}    // its object first becomes active: inside the call that made it

    virtual void OnEnable() {}    // each time it begins to take part

    virtual void OnStart() {}    // before its first frame; everything made together with it has been created

    virtual void OnUpdate() {}    // each frame

    virtual void OnLateUpdate() {}    // each frame, after everything has moved

    virtual void OnDisable() {}

    virtual void OnDestroy() {}

    virtual void OnPause(bool) {}    // the game goes out of the player's sight (true) or comes back; on active objects only

    virtual void OnQuit() {}    // the last step of a run, while everything still stands; on active objects only

private:
    friend class App;
    friend class Object;
    friend class World;

    Task _invoke(double seconds, std::function<void()> call);
    Task _repeat(double seconds, std::function<void()> call);

    Object* _owner = nullptr;
    Component* _next = nullptr;
    int _updateIndex = -1;    // places in the world's lists
    int _lateUpdateIndex = -1;
    bool _isEnabled = true;
    bool _isCreated = false;
    bool _isLive = false;    // enabled on an active object
    bool _isStarted = false;
    bool _isUpdating = true;    // its class has such a step
    bool _isLateUpdating = true;
};

// A class of components, for what is compiled once for all of them.
struct ComponentKind
{
    const std::type_info& type;
    Component* (*make)();    // none for an abstract class
    bool (*isBaseOf)(const Component& component);

    template <class T>
    static ComponentKind Of()
    {
        ComponentKind kind{typeid(T), nullptr, [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; }};
        if constexpr (std::is_default_constructible_v<T>)
            kind.make = []() -> Component* { return Component::New<T>(); };
        return kind;
    }
};
