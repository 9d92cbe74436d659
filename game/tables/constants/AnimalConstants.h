#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

struct AnimalConstants : Constants<AnimalConstants>
{
    int TotalAnimalPopulationCount = 0;    // maximum number of animals on the island, without buffs

    // It takes UnlockAnimalCount pieces to unlock a kind of animal. Level 2 takes InitAnimalLvUpValue pieces, and each further level takes
    // IncAnimalLvUpValue more than the one before. MaxAnimalLvUp is the maximum level.
    int UnlockAnimalCount = 0, InitAnimalLvUpValue = 0, IncAnimalLvUpValue = 0, MaxAnimalLvUp = 0;

    // Summoning the first animal costs InitAnimalSpawnValue hearts. Each further one costs IncAnimalSpawnValuePer percent more than the
    // last.
    int InitAnimalSpawnValue = 0, IncAnimalSpawnValuePer = 0;

    // When a character and an animal meet, the player gets hearts or stars: five times the animal's amount in AnimalTable, multiplied by
    // AnimalCommuneHeart or AnimalCommuneStar. The character can't meet another animal for AnimalInteractionCoolTime seconds.
    int AnimalCommuneHeart = 0, AnimalCommuneStar = 0, AnimalInteractionCoolTime = 0;

    // Heart bubbles over animals. Every AnimalHeartToolTipCoolTime seconds, a bubble appears with a chance of AnimalHeartToolTipRate
    // percent, unless there are already MaxAnimalHeartToolTipCount of them. After AnimalHeartGetTime seconds, a bubble is collected
    // automatically.
    int MaxAnimalHeartToolTipCount = 0, AnimalHeartToolTipCoolTime = 0, AnimalHeartToolTipRate = 0, AnimalHeartGetTime = 0;

    // Mood bubbles over animals, which give stars. AnimalHappyToolTipRate contains chances in percent: first the chance that no bubble
    // appears, then one chance for each mood. AnimalHappyToolTipStarGet contains the number of stars for each mood, as a multiple of the
    // animal's stars in AnimalTable.
    std::vector<int> AnimalHappyToolTipRate, AnimalHappyToolTipStarGet;

    FIELDS(TotalAnimalPopulationCount, UnlockAnimalCount, InitAnimalLvUpValue, IncAnimalLvUpValue, MaxAnimalLvUp, InitAnimalSpawnValue,
           IncAnimalSpawnValuePer, AnimalCommuneHeart, AnimalCommuneStar, AnimalInteractionCoolTime, MaxAnimalHeartToolTipCount,
           AnimalHeartToolTipCoolTime, AnimalHeartToolTipRate, AnimalHeartGetTime, AnimalHappyToolTipRate, AnimalHappyToolTipStarGet)
};
