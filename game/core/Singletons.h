#pragma once

#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/objects/World.h"

// Ways to have exactly one component of a class, see LazySingleton.h for other objects.

// For one that a scene or the game itself makes, and that survives scene loads. False for a second one, which goes.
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

// The others find or make theirs when somebody asks: T derives from the base with itself as argument.

// What the two below do alike for all classes.
class SingletonFinder
{
protected:
    using Known = ResetOnRestart<Ref<Component>>;

    static Component* Find(const ComponentKind& kind, Known& known);    // and keeps it across scenes
    static Component* FindInScene(const ComponentKind& kind, Known& known);
};

// A component that survives scene loads: found among the loaded objects or made on the first access.
template <class T>
class Singleton : public Component, SingletonFinder
{
public:
    // Nothing once it has been destroyed, until the game starts again.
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

// A component that goes with its scene: found in it or made on the first access, and again in the next one.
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
