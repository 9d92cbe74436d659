#pragma once

#include "engine/base/Enum.h"

// What the player does, as achievements count it
ENUM(AchieveType, None, AreaLvUpAccu, HumanLvUpAccu, AnimalSpawnAccu, HumanSkillAccu, CameraShootAccu, ConstellationLabAccu, AdHeartAccu,
     AdStarAccu)
