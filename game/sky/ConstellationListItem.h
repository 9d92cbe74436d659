#pragma once

#include "game/sky/SkyListItem.h"
#include "game/tables/ConstellationsTable.h"

// A constellation's row in PopupConstellationManager.
class ConstellationListItem : public SkyListItem
{
public:
    void Init(int idx);    // index in ConstellationsTableListForUI

    // Opens the constellation's lab or, if PopupConstellationManager::IsManager is false, shows the constellation in the sky.
    void OnConstellationButtonClick();
    void OnShowConstellationButton();    // shows the constellation in the sky
    void OnInfoButtonClick();
    void OnOpenButtonClick();

private:
    ConstellationsTableInfo _info;
};
