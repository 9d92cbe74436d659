#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// The areas and the characters who work there.
struct AreaConstants : Constants<AreaConstants>
{
    // After reaching level AreaLvUpLimitStart, an area can only level up if its character's level is high enough. If AreaLvUpLimitStart
    // and AreaLvUpLimit are 10, the area's level 11 requires a character of level 10, level 12 requires one of level 20, and so on.
    // MaxAreaLvUp isn't used: AreaTable has each area's maximum level.
    int MaxAreaLvUp = 0, AreaLvUpLimitStart = 0, AreaLvUpLimit = 0;

    // A character earns HumanCharBonusGetValue percent more for every HumanCharBonusGetLv levels. AreaBonusGetValue and AreaBonusGetLv do
    // the same for areas.
    int HumanCharBonusGetValue = 0, HumanCharBonusGetLv = 0;
    int AreaBonusGetValue = 0, AreaBonusGetLv = 0;
    int HumanHeartGetTime = 0;    // seconds after which a character's heart bubble is collected automatically

    FIELDS(MaxAreaLvUp, AreaLvUpLimitStart, AreaLvUpLimit, HumanCharBonusGetValue, HumanCharBonusGetLv, AreaBonusGetValue, AreaBonusGetLv,
           HumanHeartGetTime)
};
