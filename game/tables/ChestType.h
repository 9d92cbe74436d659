#pragma once

#include "engine/base/Enum.h"

ENUM(ChestType, None, NormalChest, PremiumChest, CostumeChest, RecipeChest)
