#include "game/tables/TransformTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(TransformTable, TransformTableInfo);
