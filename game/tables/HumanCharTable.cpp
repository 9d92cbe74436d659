#include "game/tables/HumanCharTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(HumanCharTable, HumanCharInfo);
