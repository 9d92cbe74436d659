#include "game/tables/MakingTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(MakingTable, MakingTableInfo);
