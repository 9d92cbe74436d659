#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// The sky
struct SkyConstants : Constants<SkyConstants>
{
    std::vector<std::string> ThemeOpen, HoroscopeOpen, ObserveOpen;        // a constellation and the level of its lab that opens it
    int PlanetExplorationRefresh = 0, PlanetExplorationRefreshFree = 0;    // gems or minutes for new journeys

    FIELDS(ThemeOpen, HoroscopeOpen, ObserveOpen, PlanetExplorationRefresh, PlanetExplorationRefreshFree)
};
