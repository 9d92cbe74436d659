#pragma once

#include "game/sky/SkyListItem.h"
#include "game/tables/ConstellationsTable.h"

// A constellation's row in PopupConstellationManager.
class ConstellationListItem : public SkyListItem
{
public:
    void Init(int idx);    // index in ConstellationsTableListForUI

    void OnConstellationButtonClick();    // opens the lab, or shows the constellation in the sky if the list is only for viewing
    void OnShowConstellationButton();     // shows the constellation in the sky
    void OnInfoButtonClick();
    void OnOpenButtonClick();

private:
    ConstellationsTableInfo _info;
};
