#include "game/tables/PremiumPassTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(PremiumPassTable, PremiumPassInfo);
