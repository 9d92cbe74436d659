#include "game/tables/EventMissionTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(EventMissionTable, EventMissionInfo);
