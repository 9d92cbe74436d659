#include "game/tables/DailyRewardTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(DailyRewardTable, DailyRewardInfo);
