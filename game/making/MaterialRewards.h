#pragma once

#include "game/rules/HumanHelper.h"
#include "game/rules/PendingGain.h"

// A reward that the player has taken from one of a character's material slots, which appear on the screen as baskets.
struct TakenReward
{
    ::RewardInfo RewardInfo;
    int Refs = 0;                         // identifies the basket from which the reward came (HumanMaterialInfo::Seq)
    std::shared_ptr<PendingGain> Gain;    // hearts or stars, credited when their icons reach the counter; nullptr for other rewards
    bool IsNewRecipe = false;             // for a recipe: false if the player already knew it and got its materials instead
};

// Collects materials from the characters' baskets, and gives the player the rewards for them. A reward is in the save as soon as it is
// taken; the popups only animate it.
class MaterialRewards
{
public:
    // Returns true for crafting materials, which go into the bag. Others become a recipe, hearts or stars as soon as they are taken.
    static bool IsForBag(const HumanMaterialInfo& material);

    // Take empties one basket, which `seq` identifies (HumanMaterialInfo::Seq). TakeAll empties all baskets that contain crafting
    // materials. Both return an empty list if there is nothing to take.
    static std::vector<TakenReward> Take(HumanHelper& human, int seq);
    static std::vector<TakenReward> TakeAll(HumanHelper& human);
};
