#pragma once

#include "game/core/GameTypes.h"

// Hands something over where the player sees it: hearts, stars and gems fly from there to their counters, costume chests are opened, and a recipe
// that is known already gives its materials. Nothing is saved here.
class RewardPresenter
{
public:
    // Gems, chests and tickets are reported under the source, if there is one. Whom they bring is announced, unless told otherwise.
    static void Give(const std::vector<RewardInfo>& rewards, Vector3 from, std::string_view source = "", bool isNotice = true);
};
