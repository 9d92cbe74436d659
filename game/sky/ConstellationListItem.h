#pragma once

#include "game/sky/SkyListItem.h"
#include "game/tables/ConstellationsTable.h"

// A constellation's row in PopupConstellationManager.
class ConstellationListItem : public SkyListItem
{
public:
    void Init(int idx);    // index in ConstellationsTableListForUI

    // Called when the player taps the row. Opens the constellation's lab. In photo mode, shows the constellation in the sky instead.
    void OnConstellationButtonClick();
    void OnShowConstellationButton();    // shows the constellation in the sky
    void OnInfoButtonClick();
    void OnOpenButtonClick();

private:
    ConstellationsTableInfo _info;
};
