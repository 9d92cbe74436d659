#pragma once

#include "engine/base/PerRun.h"
#include "game/core/LazySingleton.h"

// For the .cpp of a lazy singleton, see there.

template <class T>
struct LazyInstance
{
    struct Delete
    {
        void operator()(T* instance) const { delete instance; }
    };

    static inline std::recursive_mutex making;
    static inline PerRun<std::unique_ptr<T, Delete>> instance;
};

template <class T>
T* LazySingleton<T>::Instance()
{
    const std::lock_guard lock(LazyInstance<T>::making);
    auto& instance = *LazyInstance<T>::instance;
    if (!instance)
        instance.reset(new T);
    return instance.get();
}
