#pragma once

#include "game/sky/SkyListItem.h"
#include "game/tables/ConstellationsTable.h"

// A figure in the list.
class ConstellationListItem : public SkyListItem
{
public:
    void Init(int idx);    // by its place in the list

    void OnConstellationButtonClick();    // leads to its lab, or to where it stands in the sky
    void OnShowConstellationButton();
    void OnInfoButtonClick();
    void OnOpenButtonClick();

private:
    ConstellationsTableInfo _info;
};
