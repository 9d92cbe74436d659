#pragma once

#include "game/tables/ITableBase.h"

// All definition tables, in the order in which they are loaded.
class Tables
{
public:
    static const std::vector<ITableBase*>& All();

    // Loads all of them, each whatever became of the others. What is at fault is told: "AnimalTable, row 7 (Duck), SpawnCount: ...".
    static std::vector<std::string> Initialize();
};
