#pragma once

#include "game/sky/SkyListItem.h"
#include "game/tables/ConstellationsTable.h"

// A constellation's row in PopupConstellationManager.
class ConstellationListItem : public SkyListItem
{
public:
    void Init(int idx);    // index in ConstellationsTableListForUI

    void OnConstellationButtonClick();    // opens the lab or, if the list only serves to look at the sky, shows the constellation there
    void OnShowConstellationButton();     // shows the constellation in the sky
    void OnInfoButtonClick();
    void OnOpenButtonClick();

private:
    ConstellationsTableInfo _info;
};
