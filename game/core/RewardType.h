#pragma once

#include "engine/base/Enum.h"

// What can be granted. A reward's value is an id for the kinds named so and for costumes, filters and recipes; else it is an amount.
ENUM(RewardType, None, Heart, Star, Cash, AnimalId, HumanEquipId, NormalChest, PremiumChest, HumanCharId, HumanSkillId, TimeShop1,
     TimeShop2, TimeShop3, TimeShop4, TimeShop5, TimeShop6, CostumeChest, DailyAdSkip, SubscriptionBuff, CustomizeId, CameraFilter,
     DailyCash, HeartBuff, StarBuff, AdSkip, IAPAdSkip, MakingObjId, MaterialId, RecipeId, RecipeChest, ShopId)
