#pragma once

#include "engine/base/Enum.h"

ENUM(BuffType, None, HeartGet, StarGet, AnimalSpawnDecrease, AreaLvUpDecrease, HumanLvUpDecrease, OfflineRewardValue, MaxOfflineRewardTime,
     AdHeartGet, AdStarGet, CameraShootHeartGet, AnimalHappyRate, SkillDuration, TotalAnimalPopulation, InstantHeartGet, InstantStarGet,
     AreaGetTime, HumanGetTime, CostumeGet, CashGet, PrimiumChestGet, AnimalHeartGet, AnimalStarGet, ExplorationTime, MaterialGetTime,
     UniqueGetRate, MaterialGet, MaterialGet2x, MaterialSlot, RecipeChest)

ENUM(BuffTarget, None, All, Area, AreaAll, Human, HumanAll, AnimalAll, Constellations, ConstellationsAll)

ENUM(BaseBuffType, None, Area, Animal, Equip, Constellations, Recipe)    // what a buff in force comes from
