#pragma once

#include "game/rules/HumanHelper.h"
#include "game/rules/PendingGain.h"

// What the player has taken out of a basket. Hearts and stars still have to fly to their counters.
struct TakenReward
{
    ::RewardInfo RewardInfo;
    int Refs = 0;    // the basket's number
    std::shared_ptr<PendingGain> Gain;
    bool IsNewRecipe = false;    // else it has turned back into its materials
};

// Empties the baskets of the folk. All that lies in them is the player's at once.
class MaterialRewards
{
public:
    static bool IsForBag(const HumanMaterialInfo& material);    // one can craft with it
    static std::vector<TakenReward> Take(HumanHelper& human, int seq);
    static std::vector<TakenReward> TakeAll(HumanHelper& human);    // what is for the bag; the rest is opened one by one
};
