#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Areas and who works there
struct AreaConstants : Constants<AreaConstants>
{
    // From level Start on an area waits for its human: it may be Start levels ahead of one for each Limit of the human's
    int MaxAreaLvUp = 0, AreaLvUpLimitStart = 0, AreaLvUpLimit = 0;

    int HumanCharBonusGetValue = 0, HumanCharBonusGetLv = 0;    // so much more for each so many levels
    int AreaBonusGetValue = 0, AreaBonusGetLv = 0;
    int HumanHeartGetTime = 0;    // seconds between hearts

    FIELDS(MaxAreaLvUp, AreaLvUpLimitStart, AreaLvUpLimit, HumanCharBonusGetValue, HumanCharBonusGetLv, AreaBonusGetValue, AreaBonusGetLv,
           HumanHeartGetTime)
};
