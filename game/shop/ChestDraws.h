#pragma once

#include "game/tables/ChestRewardTable.h"

// Chooses the random contents of a chest when the player opens it. A player's first chest has fixed contents. These functions only choose
// the rewards; the caller must give them to the player.
class ChestDraws
{
public:
    // Returns what a chest can contain. Leaves out animals and costume items that have reached their maximum level, and the items of some
    // costumes until the player has won or bought the costume. If nothing is left, returns everything that this type of chest can contain.
    static std::vector<ChestRewardInfo> GetAbleList(ChestType type);

    static std::vector<ChestRewardInfo> DrawContents(ChestType type);    // one reward for a normal chest, three for a premium chest
    static ChestRewardInfo GetChestRewardInfo(ChestType type);           // draws one reward
    static std::vector<ChestRewardInfo> GetChestRewardInfoList(ChestType type);    // draws three rewards

    // The next two functions can also draw costume items that have reached their maximum level.
    static ChestRewardInfo GetChestRewardInfoByCostume();                     // draws one costume item
    static std::vector<ChestRewardInfo> GetChestRewardInfoListByCostume();    // draws the three costume items of a costume chest
};
