#pragma once

#include "game/sky/SkyListItem.h"
#include "game/tables/PlanetTable.h"

// A planet in the list.
class PlanetSimpleInfoListItem : public SkyListItem
{
public:
    void Init(int idx);    // a PlanetType

    void OnShowPlanetButton();    // where it stands in the sky
    void OnWikiButtonClick();
    void OnOpenButtonClick();

private:
    PlanetInfo _info;
};
