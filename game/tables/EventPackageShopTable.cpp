#include "game/tables/EventPackageShopTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(EventPackageShopTable, EventPackageShopInfo);
