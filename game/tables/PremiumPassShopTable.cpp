#include "game/tables/PremiumPassShopTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(PremiumPassShopTable, PremiumPassShopInfo);
