#pragma once

#include "engine/base/Enum.h"

// How the player unlocks what a table row describes, such as an area. UnLockValue in the same row is the id of the area, character, animal
// or constellation that must first reach level UnLockCount. Some tables have these columns, but the game doesn't use them there.
ENUM(UnLockType, None, AreaLv, HumanLv, AnimalLv, AchieveStep, ShopReward, ChestReward, ConstellationsLab, Event1)
