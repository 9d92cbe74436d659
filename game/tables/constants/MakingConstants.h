#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// The crafting machine, and the shops for materials and recipes.
struct MakingConstants : Constants<MakingConstants>
{
    // The crafting machine has InitMakingCount slots. Skipping ten minutes of crafting time costs MakingCompleteCash gems.
    int InitMakingCount = 0, MakingCompleteCash = 0;
    int MakingUpgradeMaxStep = 0;          // number of slots that the player can add
    std::vector<int> MakingUpgradeCash;    // price of each of these slots, in gems
    std::string TutorialRecipeId;          // the recipe that the tutorial uses to explain crafting

    // The material shop gets new offers every MaterialShopRefreshTime minutes. The player can get them earlier by watching a rewarded ad,
    // up to MaterialShopADRefreshCount times a day.
    int MaterialShopRefreshTime = 0, MaterialShopADRefreshCount = 0;

    // The recipe shop sells one recipe for FixRecipeChestCash gems, and replaces it after FixRecipeChestRefreshTime minutes. It also sells
    // random recipes for RecipeChestCash gems.
    int FixRecipeChestRefreshTime = 0, FixRecipeChestCash = 0, RecipeChestCash = 0;

    // Chances in percent that a random recipe has grade 1, 2, 3 or 4. The shop displays MaterialGetRate, but the game uses
    // RecipeGetGradeRate. There, the first number must be one higher than the chance: 41 stands for 40 percent.
    std::vector<int> RecipeGetGradeRate, MaterialGetRate;

    FIELDS(InitMakingCount, MakingCompleteCash, MakingUpgradeMaxStep, MakingUpgradeCash, TutorialRecipeId, MaterialShopRefreshTime,
           MaterialShopADRefreshCount, FixRecipeChestRefreshTime, FixRecipeChestCash, RecipeChestCash, RecipeGetGradeRate, MaterialGetRate)
};
