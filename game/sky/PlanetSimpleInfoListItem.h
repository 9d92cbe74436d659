#pragma once

#include "game/sky/SkyListItem.h"
#include "game/tables/PlanetTable.h"

// A planet's row in PopupConstellationManager.
class PlanetSimpleInfoListItem : public SkyListItem
{
public:
    void Init(int idx);    // `idx` is a PlanetType

    // Called when the player taps the row. Opens the planet's explorations. In photo mode, shows the planet in the sky instead.
    void OnShowPopupPlanetExploration();
    void OnShowPlanetButton();    // shows the planet in the sky
    void OnWikiButtonClick();
    void OnOpenButtonClick();

private:
    bool IsOpen() const;
    void ShowExploration();

    PlanetInfo _info;
};
