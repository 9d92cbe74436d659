#include "game/tables/HumanSkillTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(HumanSkillTable, HumanSkillInfo);
