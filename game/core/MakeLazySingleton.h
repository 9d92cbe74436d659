#pragma once

#include "engine/base/ResetOnRestart.h"
#include "game/core/LazySingleton.h"

// Defines LazySingleton::Instance(). Only the .cpp of each lazy singleton includes this file; see LazySingleton.h.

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
