#include "game/tables/EventMissionRewardTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(EventMissionRewardTable, EventMissionRewardInfo);
