#pragma once

#include "game/tables/ITableBase.h"

// All definition tables, by their names.
class Tables
{
public:
    static const std::vector<ITableBase*>& All();

    using Getter = ITableBase* (*)();
    static bool Add(std::string_view name, Getter getter);    // for READ_TABLE

    // Loads all of them, each whatever became of the others. What is at fault is told: "AnimalTable, row 7 (Duck), SpawnCount: ...".
    static std::vector<std::string> Initialize();
};
