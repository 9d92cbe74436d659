#include "game/tables/EventDailyRewardTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(EventDailyRewardTable, EventDailyRewardInfo);
