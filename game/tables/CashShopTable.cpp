#include "game/tables/CashShopTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(CashShopTable, CashShopInfo);
