#pragma once

#include "engine/base/Enum.h"

// How the player unlocks something that has a row in a table, such as an area. UnLockValue in the same row is the id of an area, a
// character, an animal or a constellation, and UnLockCount is the level that it has to reach. Some tables have these columns, but the game
// doesn't use them there.
ENUM(UnLockType, None, AreaLv, HumanLv, AnimalLv, AchieveStep, ShopReward, ChestReward, ConstellationsLab, Event1)
