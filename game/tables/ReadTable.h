#pragma once

#include "game/core/BuffType.h"
#include "game/core/MakeLazySingleton.h"
#include "game/core/RewardType.h"
#include "game/tables/TableColumns.h"
#include "game/tables/Tables.h"

// To make the game load a table, write READ_TABLE(AnimalTable, AnimalInfo) in the table's .cpp. This adds the table to the list in Tables.
// It also instantiates the templates that read the rows, so that no other file has to compile them. LOAD_TABLE is for CommonTable, which
// isn't derived from Table.
//
// Tables contain the names of buff and reward types. Reading these names requires the full definitions of the enumerations, so BuffType.h
// and RewardType.h are included above.
#define READ_TABLE(Self, Row)                                          \
    template bool Table<Self, Row>::ApplyContents(const std::string&); \
    LOAD_TABLE(Self)

#define LOAD_TABLE(Self)                            \
    template Self* LazySingleton<Self>::Instance(); \
    static const bool isAdded##Self = Tables::Add(#Self, []() -> ITableBase* { return Self::Instance(); })
