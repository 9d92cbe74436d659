#pragma once

#include "engine/base/Enum.h"

// Where the player stands in the five tutorials. Saves carry the numbers.

ENUM(TutorialStep, HumanHeartTouch, AnimalMenuTouch, AnimalMenuListTouch, AnimalSpawn, AreaMenuTouch, AreaLevelUp, HumanLevelUp,
     AreaMenuClose, ConstellationMenuTouch, ConstellationOpenTouch, ConstellationLevelUp, AreaMenuTouch2, AreaOpen, MissionMenuTouch,
     MissionGetButtonTouch, MissionPhotoMenuTouch, MissionPhoto, MissionShowHeartAd, MissionHeartAdIconTouch, MissionShowAdRewardGet,
     MissionHeartAdRewardGet, MissionQuickMenuTouch, MissionSkill, MissionSkillEffect, ConstellationLevepUp2, PlanetTabButtonTouch,
     PlanetOpenButtonTouch, ExplorationButtonTouch, TutorialComplete)

ENUM(CostumeTutorialStep, CostumeAreaMenuTouch, CostumeHumanTouch, CostumeGetCostumeTouch, CostumeSelectTouch, CostumeSetTouch,
     CostumeTutorialComplete)

ENUM(ShopTutorialStep, ShopMenuTouch, ChestBoxTouch, ShopTutorialComplete)

ENUM(ExplorationTutorialStep, ExplorationReady, PlanetTabButtonTouch, PlanetOpenButtonTouch, ExplorationButtonTouch,
     ExplorationTutorialComplete)

ENUM(MakingTutorialStep, MakingTutorialStart, AreaMenuTouch, HumanTouch, JobButtonTouch, MaterialAllGetButtonTouch, CloseButtonTouch,
     ShowOpenInfo, ShowMakingObject, MakingListItemTouch, MakingButtonTouch, MakingListItemTouch2, ImmediateMakingButtonTouch,
     MakingTutorialComplete)
