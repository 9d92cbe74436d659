#include "game/tables/TimeShopTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(TimeShopTable, TimeShopInfo);
