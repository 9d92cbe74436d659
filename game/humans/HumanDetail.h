#pragma once

#include "game/tables/HumanCharTable.h"
#include "game/ui/LevelUpRow.h"

// The row of one of the folk: what they earn and the price of their next level, or when they will come.
class HumanDetail : public LevelUpRow
{
public:
    Ref<Object> pictureButton, jobMark, pageNotice;    // leads to their page; they have work; there is something to take or to put on

    void UpdateUI(int idx);    // by the place of their area in the table

    void OnUpgradeButtonClick();
    void OnPictureButtonClick();

private:
    HumanCharInfo _info;
    int _index = 0;
};
