#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// The shop
struct ShopConstants : Constants<ShopConstants>
{
    // Chests: gems, and minutes between free ones
    int NormalChestCash = 0, PremiumChestCash = 0;
    int FreeNormalChestCoolTime = 0, FreePremiumChestCoolTime = 0;

    int BeginnerPackageLimitedTime = 0;    // minutes
    int TutorialRewardCash = 0;

    FIELDS(NormalChestCash, PremiumChestCash, FreeNormalChestCoolTime, FreePremiumChestCoolTime, BeginnerPackageLimitedTime,
           TutorialRewardCash)
};
