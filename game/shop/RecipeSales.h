#pragma once

#include "engine/base/Clock.h"
#include "game/tables/EventChestRewardTable.h"

// Recipes and places for the machine, for gems. One recipe is on offer by name; others are a surprise.
class RecipeSales
{
public:
    static std::optional<EventChestRewardInfo> Offer();    // another one when its time is over; none when the player knows them all
    static Ticks EndOfOffer();

    // The recipe is the player's when they return it. Nothing is taken for nothing.
    static std::optional<EventChestRewardInfo> TakeOffer();
    static std::optional<EventChestRewardInfo> TakeSurprise();

    static int PlaceStep();    // the next place: 1 for the first
    static std::optional<int> PlacePrice();
    static bool TakePlace();

private:
    static void Renew(bool isTimeNew);
};
