#pragma once

#include "game/core/BuffType.h"
#include "game/core/MakeLazySingleton.h"
#include "game/core/RewardType.h"
#include "game/tables/TableColumns.h"
#include "game/tables/Tables.h"

// Each table's .cpp contains a line such as READ_TABLE(AnimalTable, AnimalInfo). The macro adds the table to Tables. It also instantiates
// the templates that create the table and read its rows, so that only this .cpp compiles them. LOAD_TABLE does the same for CommonTable,
// which isn't derived from Table.
//
// BuffType.h and RewardType.h are included above because most tables contain buffs or rewards, whose enumerators can't be read by name
// unless the enumerations are complete.
#define READ_TABLE(Self, Row)                                          \
    template bool Table<Self, Row>::ApplyContents(const std::string&); \
    LOAD_TABLE(Self)

#define LOAD_TABLE(Self)                            \
    template Self* LazySingleton<Self>::Instance(); \
    static const bool isAdded##Self = Tables::Add(#Self, []() -> ITableBase* { return Self::Instance(); })
