#pragma once

#include "engine/Std.h"

// Exactly one plain object of a class, which derives from this with itself as argument. It is made on the first access from any thread and
// lives as long as the game runs. How it is made stands in its own .cpp alone:
//
//     #include "game/core/MakeLazySingleton.h"
//     template Ledger* LazySingleton<Ledger>::Instance();
template <class T>
class LazySingleton
{
public:
    static T* Instance();
};
