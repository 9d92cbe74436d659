#include "game/tables/SubscriptionShopTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(SubscriptionShopTable, SubscriptionShopInfo);
