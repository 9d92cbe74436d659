#include "game/tables/ChestRewardTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(ChestRewardTable, ChestRewardInfo);
