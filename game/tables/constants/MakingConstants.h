#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Crafting
struct MakingConstants : Constants<MakingConstants>
{
    int InitMakingCount = 0, MakingCompleteCash = 0;    // places, and gems for ten minutes less
    int MakingUpgradeMaxStep = 0;
    std::vector<int> MakingUpgradeCash;    // gems for more places
    std::string TutorialRecipeId;

    // What is sold for it: gems, and minutes between new offers
    int MaterialShopRefreshTime = 0, MaterialShopADRefreshCount = 0;
    int FixRecipeChestRefreshTime = 0, FixRecipeChestCash = 0, RecipeChestCash = 0;
    std::vector<int> RecipeGetGradeRate, MaterialGetRate;

    FIELDS(InitMakingCount, MakingCompleteCash, MakingUpgradeMaxStep, MakingUpgradeCash, TutorialRecipeId, MaterialShopRefreshTime,
           MaterialShopADRefreshCount, FixRecipeChestRefreshTime, FixRecipeChestCash, RecipeChestCash, RecipeGetGradeRate, MaterialGetRate)
};
