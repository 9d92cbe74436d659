#include "game/tables/MakingObjTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(MakingObjTable, MakingObjTableInfo);
