#pragma once

#include "engine/base/Enum.h"

// What the garden has news of
ENUM(NoticeType, AreaUnlock, AnimalUnlock, EquipUnlock, ConstellationUnlock, AreaEvolveReward, ConstellationLabReward, MissionReward)
