#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// The areas and the characters who work there.
struct AreaConstants : Constants<AreaConstants>
{
    // Once an area has reached level AreaLvUpLimitStart, it can only level up if its character has a certain level: AreaLvUpLimit for the
    // first of these level-ups, and AreaLvUpLimit more for each further one. MaxAreaLvUp isn't used: AreaTable has each area's maximum
    // level.
    int MaxAreaLvUp = 0, AreaLvUpLimitStart = 0, AreaLvUpLimit = 0;

    // A character earns HumanCharBonusGetValue percent more for every HumanCharBonusGetLv levels. AreaBonusGetValue and AreaBonusGetLv do
    // the same for areas.
    int HumanCharBonusGetValue = 0, HumanCharBonusGetLv = 0;
    int AreaBonusGetValue = 0, AreaBonusGetLv = 0;
    int HumanHeartGetTime = 0;    // seconds after which a character's heart bubble is collected automatically

    FIELDS(MaxAreaLvUp, AreaLvUpLimitStart, AreaLvUpLimit, HumanCharBonusGetValue, HumanCharBonusGetLv, AreaBonusGetValue, AreaBonusGetLv,
           HumanHeartGetTime)
};
