#pragma once

#include "engine/base/MyDebug.h"
#include "engine/base/PerRun.h"
#include "engine/objects/World.h"

// Three ways to have exactly one of a class. T derives from the base with itself as argument.

// A plain object, made on the first access from any thread; it lives as long as the game runs.
// A private constructor needs `friend class LazySingleton<T>`.
template <class T>
class LazySingleton
{
public:
    static T* Instance()
    {
        const std::lock_guard lock(Making());
        std::unique_ptr<T, Delete>& instance = *_lazy;
        if (!instance)
            instance.reset(new T);
        return instance.get();
    }

private:
    struct Delete
    {
        void operator()(T* instance) const { delete instance; }
    };

    static std::recursive_mutex& Making()
    {
        static std::recursive_mutex making;
        return making;
    }

    static inline PerRun<std::unique_ptr<T, Delete>> _lazy;
};

std::string NameOfSingleton(const std::type_info& type);

// A component that survives scene loads: found among the loaded objects or made on the first access.
template <class T>
class Singleton : public Component
{
public:
    // Nothing once it has been destroyed, until the game starts again.
    static T* Instance()
    {
        if (applicationIsQuitting)
            return nullptr;
        if (T* known = _instance->Get())
            return known;

        const std::vector<T*> found = FindComponents<T>();
        _instance = found.empty() ? Make() : found.front();
        if (found.size() < 2)
            (*_instance)->Owner()->KeepAcrossScenes();
        return _instance->Get();
    }

protected:
    void OnDestroy() override { applicationIsQuitting = true; }

private:
    static T* Make() { return World::Create("(singleton) " + NameOfSingleton(typeid(T)))->template AddComponent<T>(); }

    static inline PerRun<Ref<T>> _instance;
    static inline PerRun<bool> applicationIsQuitting;
};

// A component that goes with its scene: found in it or made on the first access, and again in the next one.
template <class T>
class DestroyableSingleton : public Component
{
public:
    static T* Instance()
    {
        if (T* known = _instance->Get())
            return known;

        const std::vector<T*> found = FindComponents<T>();
        if (found.size() > 1)
            MyDebug::LogError(
                "[DestroyableSingleton] Something went really wrong  - there should never be more than 1 singleton! "
                "Reopening the scene might fix it.");
        if (found.empty())
        {
            const std::string type = NameOfSingleton(typeid(T));
            Object* object = World::Create("(destroyable singleton) " + type);
            _instance = object->AddComponent<T>();
            MyDebug::Log("[DestroyableSingleton] An instance of " + type + " is needed in the scene, so '" + object->name +
                         "' was created.");
            return _instance->Get();
        }
        if (found.size() == 1)
            MyDebug::Log("[DestroyableSingleton] Using instance already created: " + found.front()->Owner()->name);
        _instance = found.front();
        return found.front();
    }

private:
    static inline PerRun<Ref<T>> _instance;
};
