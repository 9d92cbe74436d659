#pragma once

#include "engine/base/Enum.h"

// A row that is locked names a kind, an id and a count.
ENUM(UnLockType, None, AreaLv, HumanLv, AnimalLv, AchieveStep, ShopReward, ChestReward, ConstellationsLab, Event1)
