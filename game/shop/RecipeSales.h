#pragma once

#include "engine/base/Clock.h"
#include "game/tables/EventChestRewardTable.h"

// Sells recipes, and additional slots in the crafting machine. Both cost gems. The shop offers one recipe at a time; the player can buy
// that recipe or a random one.
class RecipeSales
{
public:
    static std::optional<EventChestRewardInfo> Offer();    // the recipe that the shop offers; empty if the player knows all recipes
    static Ticks EndOfOffer();

    // Both functions sell the player a recipe and return it. They return nullopt if the player can't pay or already knows every recipe.
    static std::optional<EventChestRewardInfo> TakeOffer();
    static std::optional<EventChestRewardInfo> TakeRandom();

    static int NextSlot();                    // number of the next crafting machine slot for sale; the first is 1
    static std::optional<int> SlotPrice();    // price of the next slot in gems; empty if the player has bought all slots
    static bool TakeSlot();

private:
    static void Renew(bool restartsTime);    // picks a new recipe; unless `restartsTime` is true, EndOfOffer() stays the same
};
