#pragma once

#include "engine/Std.h"

// A thread-safe singleton for classes that aren't components. The instance is created on first access and lives until the game quits.
//
//     class Ledger : public LazySingleton<Ledger>            // in the header
//
//     #include "game/core/MakeLazySingleton.h"               // in the .cpp
//     template Ledger* LazySingleton<Ledger>::Instance();
template <class T>
class LazySingleton
{
public:
    static T* Instance();
};
