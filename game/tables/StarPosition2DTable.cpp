#include "game/tables/StarPosition2DTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(StarPosition2DTable, StarPosition2DTableInfo);
