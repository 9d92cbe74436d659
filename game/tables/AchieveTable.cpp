#include "game/tables/AchieveTable.h"

#include "game/core/AchieveType.h"
#include "game/tables/ReadTable.h"

READ_TABLE(AchieveTable, AchieveInfo);
