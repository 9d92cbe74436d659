#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Fields.h"
#include "game/core/Protected.h"

// The words that run through the whole game. Saves and the server carry their numbers, tables their names: neither may change.

// What can be granted. A reward's value is an id for the kinds named so and for costumes, filters and recipes; else it is an amount.
ENUM(RewardType, None, Heart, Star, Cash, AnimalId, HumanEquipId, NormalChest, PremiumChest, HumanCharId, HumanSkillId, TimeShop1,
     TimeShop2, TimeShop3, TimeShop4, TimeShop5, TimeShop6, CostumeChest, DailyAdSkip, SubscriptionBuff, CustomizeId, CameraFilter,
     DailyCash, HeartBuff, StarBuff, AdSkip, IAPAdSkip, MakingObjId, MaterialId, RecipeId, RecipeChest, ShopId)

struct RewardInfo
{
    ::RewardType RewardType{};
    ProtectedString RewardValue;    // an id or a number, as the kind says
    ProtectedInt RewardCount;

    FIELDS(RewardType, RewardValue, RewardCount)
};

ENUM(BuffType, None, HeartGet, StarGet, AnimalSpawnDecrease, AreaLvUpDecrease, HumanLvUpDecrease, OfflineRewardValue, MaxOfflineRewardTime,
     AdHeartGet, AdStarGet, CameraShootHeartGet, AnimalHappyRate, SkillDuration, TotalAnimalPopulation, InstantHeartGet, InstantStarGet,
     AreaGetTime, HumanGetTime, CostumeGet, CashGet, PrimiumChestGet, AnimalHeartGet, AnimalStarGet, ExplorationTime, MaterialGetTime,
     UniqueGetRate, MaterialGet, MaterialGet2x, MaterialSlot, RecipeChest)

ENUM(BuffTarget, None, All, Area, AreaAll, Human, HumanAll, AnimalAll, Constellations, ConstellationsAll)

struct BuffInfo
{
    ::BuffType BuffType{};
    ::BuffTarget BuffTarget{};
    ProtectedDouble BuffValue;

    FIELDS(BuffType, BuffTarget, BuffValue)
};

ENUM(BaseBuffType, None, Area, Animal, Equip, Constellations, Recipe)    // what a buff in force comes from

ENUM(PurchaseType, None, Heart, Star, Cash, IAP, AD, Free)    // what a price is paid with
ENUM(LimitedType, None, One, Week, Month, Day)                // how often a good may be bought
ENUM(SubscriptionType, None, Ticket, Subscription, CashTicket)

// A row that is locked names a kind, an id and a count.
ENUM(UnLockType, None, AreaLv, HumanLv, AnimalLv, AchieveStep, ShopReward, ChestReward, ConstellationsLab, Event1)

ENUM(ChestType, None, NormalChest, PremiumChest, CostumeChest, RecipeChest)

ENUM(AreaId, None, Area1, Area2, Area3, Area4, Area5, Area6, Area7, Area8, Area9, Area10, Area11, Area12)

ENUM(NoticeType, AreaUnlock, AnimalUnlock, EquipUnlock, ConstellationUnlock, AreaEvolveReward, ConstellationLabReward, MissionReward)

// What the player does, as missions and achievements count it
ENUM(MissionType, None, AreaLvUp, HumanLvUp, AnimalSpawn, HumanSkill, CameraShoot, ConstellationLab, AdHeart, AdStar, ToolTipTouch,
     AreaOpen, AdUFO, NormalChest, PremiumChest, HeartTimeStone, StarTimeStone, PlanetExploration, MaterialGet, MakingDone)
ENUM(AchieveType, None, AreaLvUpAccu, HumanLvUpAccu, AnimalSpawnAccu, HumanSkillAccu, CameraShootAccu, ConstellationLabAccu, AdHeartAccu,
     AdStarAccu)
