#pragma once

#include "engine/base/ResetOnRestart.h"
#include "game/core/LazySingleton.h"

// For the .cpp of a lazy singleton, see there.

template <class T>
struct LazyInstance
{
    static inline std::recursive_mutex making;
    static inline ResetOnRestart<std::unique_ptr<T>> instance;
};

template <class T>
T* LazySingleton<T>::Instance()
{
    const std::lock_guard lock(LazyInstance<T>::making);
    std::unique_ptr<T>& instance = *LazyInstance<T>::instance;
    if (!instance)
        instance.reset(new T);
    return instance.get();
}
