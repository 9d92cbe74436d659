#include "game/tables/PlanetTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(PlanetTable, PlanetInfo);
