#pragma once

#include "game/tables/ITableBase.h"

// The list of all definition tables, sorted by name.
class Tables
{
public:
    static const std::vector<ITableBase*>& All();

    using Getter = ITableBase* (*)();
    static bool Add(std::string_view name, Getter getter);    // called by READ_TABLE and LOAD_TABLE in each table's .cpp

    // Loads all tables, even if some of them have errors. Returns the errors of all tables; see ITableBase::Errors().
    static std::vector<std::string> Initialize();
};
