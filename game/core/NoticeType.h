#pragma once

#include "engine/base/Enum.h"

// The kinds of notice at the side of the main screen. Each says that something was unlocked, or that a reward can be collected.
ENUM(NoticeType, AreaUnlock, AnimalUnlock, EquipUnlock, ConstellationUnlock, AreaEvolveReward, ConstellationLabReward, MissionReward)
