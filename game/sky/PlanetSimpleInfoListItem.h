#pragma once

#include "game/sky/SkyListItem.h"
#include "game/tables/PlanetTable.h"

// A planet in the list.
class PlanetSimpleInfoListItem : public SkyListItem
{
public:
    void Init(int idx);    // a PlanetType

    void OnShowPopupPlanetExploration();    // or, to look, where it stands
    void OnShowPlanetButton();              // where it stands in the sky
    void OnWikiButtonClick();
    void OnOpenButtonClick();

private:
    bool IsOpen() const;
    void ShowJourney();

    PlanetInfo _info;
};
