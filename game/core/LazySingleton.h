#pragma once

#include "engine/Std.h"

// A thread-safe singleton for classes that aren't components. The instance is created on first access and lives until the game quits. The
// class derives from LazySingleton, with itself as the template argument, and instantiates Instance() in its own .cpp:
//
//     #include "game/core/MakeLazySingleton.h"
//     template Ledger* LazySingleton<Ledger>::Instance();
template <class T>
class LazySingleton
{
public:
    static T* Instance();
};
