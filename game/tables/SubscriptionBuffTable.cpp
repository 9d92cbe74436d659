#include "game/tables/SubscriptionBuffTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(SubscriptionBuffTable, SubscriptionBuffInfo);
