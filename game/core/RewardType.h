#pragma once

#include "engine/base/Enum.h"

// The kinds of reward. RewardInfo::RewardValue is an id for CameraFilter, SubscriptionBuff and all types whose names end in "Id", and an
// amount for the others.
ENUM(RewardType, None, Heart, Star, Cash, AnimalId, HumanEquipId, NormalChest, PremiumChest, HumanCharId, HumanSkillId, TimeShop1,
     TimeShop2, TimeShop3, TimeShop4, TimeShop5, TimeShop6, CostumeChest, DailyAdSkip, SubscriptionBuff, CustomizeId, CameraFilter,
     DailyCash, HeartBuff, StarBuff, AdSkip, IAPAdSkip, MakingObjId, MaterialId, RecipeId, RecipeChest, ShopId)
