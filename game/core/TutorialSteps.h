#pragma once

#include "engine/base/Enum.h"

// The steps of the five tutorials. Saves store their numbers, so the order must not change.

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
