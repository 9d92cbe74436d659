#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

struct SkyConstants : Constants<SkyConstants>
{
    // What unlocks the sky themes, the horoscope and the observation mode: the id of a constellation, and the level that its lab has to
    // reach. Example: "Aqr", "12".
    std::vector<std::string> ThemeOpen, HoroscopeOpen, ObserveOpen;

    // A planet offers several explorations. The player can replace them with new ones for PlanetExplorationRefresh gems, or for free every
    // PlanetExplorationRefreshFree minutes.
    int PlanetExplorationRefresh = 0, PlanetExplorationRefreshFree = 0;

    FIELDS(ThemeOpen, HoroscopeOpen, ObserveOpen, PlanetExplorationRefresh, PlanetExplorationRefreshFree)
};
