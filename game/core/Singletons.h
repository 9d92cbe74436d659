#pragma once

#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/objects/World.h"

// Singletons for components. For other classes, see LazySingleton.h.

// Makes `component` the only instance, and keeps it when another scene is loaded. If there is already an instance, destroys `component` and
// returns false. Call this function in the OnCreate() of components that aren't created on first access.
template <class T>
bool KeepOnly(T& component, Ref<T>& instance)
{
    if (instance)
    {
        component.DestroyMe();
        return false;
    }
    instance = &component;
    component.Owner()->KeepAcrossScenes();
    return true;
}

// Singleton and DestroyableSingleton find or create their instance on first access. Derive from one of them with the CRTP:
//
//     class Clouds : public Singleton<Clouds>

// The part of both classes that doesn't depend on T. It is separate so that it is compiled only once.
class SingletonFinder
{
protected:
    using Known = ResetOnRestart<Ref<Component>>;

    // Return the first loaded component of this kind, or a new one if there is none, and store it in `known`. Find() also keeps the
    // component when another scene is loaded, unless there are several of this kind.
    static Component* Find(const ComponentKind& kind, Known& known);
    static Component* FindInScene(const ComponentKind& kind, Known& known);
};

// A component that is kept when another scene is loaded. The first access finds it among the loaded objects or creates it.
template <class T>
class Singleton : public Component, SingletonFinder
{
public:
    // After the instance has been destroyed, returns nullptr until the game restarts.
    static T* Instance()
    {
        if (applicationIsQuitting)
            return nullptr;
        Component* known = _instance->Get();
        return static_cast<T*>(known ? known : Find(ComponentKind::Of<T>(), _instance));
    }

protected:
    void OnDestroy() override { applicationIsQuitting = true; }

private:
    static inline Known _instance;
    static inline ResetOnRestart<bool> applicationIsQuitting;
};

// A component that is destroyed with its scene. In each scene, the first access finds it among the loaded objects or creates it.
template <class T>
class DestroyableSingleton : public Component, SingletonFinder
{
public:
    static T* Instance()
    {
        Component* known = _instance->Get();
        return static_cast<T*>(known ? known : FindInScene(ComponentKind::Of<T>(), _instance));
    }

private:
    static inline Known _instance;
};
