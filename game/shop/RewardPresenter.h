#pragma once

#include "game/core/GameTypes.h"

// Gives the player rewards and shows them. Icons of hearts, stars and gems fly to their counters, and a popup shows the contents of costume
// chests. If the player already knows a recipe, its materials are given instead. The caller must save the game afterwards.
class RewardPresenter
{
public:
    // The icons start from the position `from`. For `source` and `isNotice`, see RewardBundle::Give.
    static void Give(const std::vector<RewardInfo>& rewards, Vector3 from, std::string_view source = "", bool isNotice = true);
};
