#pragma once

#include "game/rules/PendingGain.h"
#include "game/tables/PlanetExplorationTable.h"

// Animals fly to a planet with the probe and come back with something. Each planet offers three journeys, and one at a time is under way to it.
class PlanetExplorations
{
public:
    static std::vector<PlanetExplorationInfo> Offers(const std::string& planetId);    // the one under way is always among them
    static void DrawOffers(const std::string& planetId);                              // not the same three as before
    static Ticks NextFreeDraw();                                                      // for all planets; until then others cost gems
    static void UseUpFreeDraw();

    static std::optional<CurrentPlanetExplorationInfo> UnderWay(const std::string& planetId);
    static bool IsBack(const CurrentPlanetExplorationInfo& journey);
    static bool IsAnyBack();
    static float Progress(const CurrentPlanetExplorationInfo& journey);    // 0 to 1

    static int MinutesOf(const PlanetExplorationInfo& info);    // a subscription shortens them
    static bool HasAnimal(const PlanetExplorationAnimalInfo& needed);
    static bool CanStart(const PlanetExplorationInfo& info);
    static bool Start(const PlanetExplorationInfo& info);
    static bool Shorten(const std::string& planetId);    // after a film

    // What it brings by today's income. Hearts, stars and gems are the player's at once, and still fly: see PendingGain.
    static std::vector<RewardInfo> GiftsOf(const PlanetExplorationInfo& info);
    using Gains = std::vector<std::shared_ptr<PendingGain>>;
    static std::optional<Gains> Take(const PlanetExplorationInfo& info);    // none when nobody is back from there
};
