#pragma once

#include "game/rules/PendingGain.h"
#include "game/tables/PlanetExplorationTable.h"

// On an exploration, animals fly to a planet and bring back rewards. A planet offers three explorations at a time, but the player can start
// only one of them. The other two have to wait until the animals are back.
class PlanetExplorations
{
public:
    // Returns the explorations that a planet offers, including the current one, if any.
    static std::vector<PlanetExplorationInfo> Offers(const std::string& planetId);
    static void DrawOffers(const std::string& planetId);    // replaces the offers with a different random selection

    // The player can pay gems to draw different offers. Every few hours, one draw is free. All planets share this free draw.
    static Ticks NextFreeDraw();    // when the player can next draw for free; local time, see MyDeviceTime
    static void UseUpFreeDraw();

    static std::optional<CurrentPlanetExplorationInfo> UnderWay(const std::string& planetId);
    static bool IsBack(const CurrentPlanetExplorationInfo& exploration);    // whether the animals have come back
    static bool IsAnyBack();
    static float Progress(const CurrentPlanetExplorationInfo& exploration);    // 0 to 1

    static int MinutesOf(const PlanetExplorationInfo& info);             // duration; shorter with a subscription
    static bool HasAnimal(const PlanetExplorationAnimalInfo& needed);    // also true if the exploration needs no animal in this slot
    static bool CanStart(const PlanetExplorationInfo& info);
    static bool Start(const PlanetExplorationInfo& info);

    // Brings the animals back sooner, as the reward for an ad. Returns false if the player has already watched all ads that the exploration
    // allows.
    static bool Shorten(const std::string& planetId);

    // Returns the rewards of an exploration. The amounts of hearts and stars depend on the player's current income.
    static std::vector<RewardInfo> GiftsOf(const PlanetExplorationInfo& info);
    using Gains = std::vector<std::shared_ptr<PendingGain>>;

    // Ends a completed exploration and gives the player its rewards. Returns the hearts, stars and gems, so that the caller can make their
    // icons fly to the counters; see PendingGain. Returns nullopt if this exploration isn't complete.
    static std::optional<Gains> Take(const PlanetExplorationInfo& info);
};
