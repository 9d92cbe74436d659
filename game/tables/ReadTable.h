#pragma once

#include "game/core/BuffType.h"
#include "game/core/MakeLazySingleton.h"
#include "game/core/RewardType.h"
#include "game/tables/TableColumns.h"
#include "game/tables/Tables.h"

// Many tables name rewards and buffs, so their words stand above.
//
// READ_TABLE(AnimalTable, AnimalInfo); in a table's .cpp: how it is made and its rows are read is built there and only there, and it is
// loaded with the others. LOAD_TABLE does for a table that reads itself.
#define READ_TABLE(Self, Row)                                          \
    template bool Table<Self, Row>::ApplyContents(const std::string&); \
    LOAD_TABLE(Self)

#define LOAD_TABLE(Self)                            \
    template Self* LazySingleton<Self>::Instance(); \
    static const bool isAdded##Self = Tables::Add(#Self, []() -> ITableBase* { return Self::Instance(); })
