#pragma once

#include "game/tables/HumanCharTable.h"
#include "game/ui/LevelUpRow.h"

// A character's row in the character list. It shows the character's income and the price of the next level or, if the character is locked,
// how to unlock them.
class HumanDetail : public LevelUpRow
{
public:
    Ref<Object> pictureButton;    // opens the character's page
    Ref<Object> jobMark;          // shows that the character has a job
    Ref<Object> pageNotice;       // shows that the page has materials to collect, or items to put on or level up

    void UpdateUI(int idx);    // `idx` is the index of the character's area in AreaTable

    void OnUpgradeButtonClick();
    void OnPictureButtonClick();

private:
    HumanCharInfo _info;
    int _index = 0;
};
