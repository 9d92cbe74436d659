#pragma once

#include "engine/base/Enum.h"

// What a buff improves: an income, a price, a waiting time or a limit.
ENUM(BuffType, None, HeartGet, StarGet, AnimalSpawnDecrease, AreaLvUpDecrease, HumanLvUpDecrease, OfflineRewardValue, MaxOfflineRewardTime,
     AdHeartGet, AdStarGet, CameraShootHeartGet, AnimalHappyRate, SkillDuration, TotalAnimalPopulation, InstantHeartGet, InstantStarGet,
     AreaGetTime, HumanGetTime, CostumeGet, CashGet, PrimiumChestGet, AnimalHeartGet, AnimalStarGet, ExplorationTime, MaterialGetTime,
     UniqueGetRate, MaterialGet, MaterialGet2x, MaterialSlot, RecipeChest)

// What a buff applies to. Human means only the character that the buff belongs to, and Area only that character's area.
ENUM(BuffTarget, None, All, Area, AreaAll, Human, HumanAll, AnimalAll, Constellations, ConstellationsAll)

// What a buff comes from.
ENUM(BaseBuffType, None, Area, Animal, Equip, Constellations, Recipe)
