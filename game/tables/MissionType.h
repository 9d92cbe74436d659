#pragma once

#include "engine/base/Enum.h"

// What the player has to do in a mission. ToolTipTouch means tapping a heart bubble, and AdUFO means watching the ad that the UFO offers.
// HeartTimeStone and StarTimeStone mean using a shop item that gives some hours' worth of hearts or stars at once.
ENUM(MissionType, None, AreaLvUp, HumanLvUp, AnimalSpawn, HumanSkill, CameraShoot, ConstellationLab, AdHeart, AdStar, ToolTipTouch,
     AreaOpen, AdUFO, NormalChest, PremiumChest, HeartTimeStone, StarTimeStone, PlanetExploration, MaterialGet, MakingDone)
