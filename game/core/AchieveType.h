#pragma once

#include "engine/base/Enum.h"

// The actions that achievements count.
ENUM(AchieveType, None, AreaLvUpAccu, HumanLvUpAccu, AnimalSpawnAccu, HumanSkillAccu, CameraShootAccu, ConstellationLabAccu, AdHeartAccu,
     AdStarAccu)
