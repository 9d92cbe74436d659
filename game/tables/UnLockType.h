#pragma once

#include "engine/base/Enum.h"

// The condition for unlocking what a table's row describes, such as an area or a planet. With AreaLv, for example, the area named in the
// column UnLockValue must reach level UnLockCount. In some tables, the game ignores these columns; the tables' headers say so.
ENUM(UnLockType, None, AreaLv, HumanLv, AnimalLv, AchieveStep, ShopReward, ChestReward, ConstellationsLab, Event1)
