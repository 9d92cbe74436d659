#include "game/tables/CustomizeTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(CustomizeTable, CustomizeInfo);
