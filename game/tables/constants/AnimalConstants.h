#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Animals
struct AnimalConstants : Constants<AnimalConstants>
{
    int TotalAnimalPopulationCount = 0;                                                               // in the whole world
    int UnlockAnimalCount = 0, InitAnimalLvUpValue = 0, IncAnimalLvUpValue = 0, MaxAnimalLvUp = 0;    // pieces
    int InitAnimalSpawnValue = 0, IncAnimalSpawnValuePer = 0;                                         // hearts for a call
    int AnimalCommuneHeart = 0, AnimalCommuneStar = 0, AnimalInteractionCoolTime = 0;                 // what a meeting gives

    // Their bubbles: seconds, and chances in percent
    int MaxAnimalHeartToolTipCount = 0, AnimalHeartToolTipCoolTime = 0, AnimalHeartToolTipRate = 0, AnimalHeartGetTime = 0;
    std::vector<int> AnimalHappyToolTipRate, AnimalHappyToolTipStarGet;

    FIELDS(TotalAnimalPopulationCount, UnlockAnimalCount, InitAnimalLvUpValue, IncAnimalLvUpValue, MaxAnimalLvUp, InitAnimalSpawnValue,
           IncAnimalSpawnValuePer, AnimalCommuneHeart, AnimalCommuneStar, AnimalInteractionCoolTime, MaxAnimalHeartToolTipCount,
           AnimalHeartToolTipCoolTime, AnimalHeartToolTipRate, AnimalHeartGetTime, AnimalHappyToolTipRate, AnimalHappyToolTipStarGet)
};
