#pragma once

#include "game/tables/AreaTable.h"
#include "game/ui/LevelUpRow.h"

// An area in the list: locked, waiting to be opened, or open with its income and the price of its next level.
class AreaDetail : public LevelUpRow
{
public:
    Ref<Label> ownerLabel;
    Ref<Object> upgradeInfoButton;
    Ref<PriceButton> openButtonObj;

    void UpdateUI(int idx);    // by its place in the table

    void OnOpenButtonClick();
    void OnUpgradeButtonClick();
    void OnUpgradeInfoButtonClick();

private:
    void ShowOpen(int level);
    void ShowClosed(bool isUnlocked);

    AreaInfo _info;
};
