#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

struct ShopConstants : Constants<ShopConstants>
{
    int NormalChestCash = 0, PremiumChestCash = 0;                    // prices in gems
    int FreeNormalChestCoolTime = 0, FreePremiumChestCoolTime = 0;    // minutes from one free chest to the next

    int BeginnerPackageLimitedTime = 0;    // how long the starter package is on sale, in minutes from the start of a new game
    int TutorialRewardCash = 0;            // gems that the player gets in the shop tutorial, to buy a premium chest

    FIELDS(NormalChestCash, PremiumChestCash, FreeNormalChestCoolTime, FreePremiumChestCoolTime, BeginnerPackageLimitedTime,
           TutorialRewardCash)
};
