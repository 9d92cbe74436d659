#pragma once

#include "game/tables/AreaTable.h"
#include "game/ui/LevelUpRow.h"

// An area's row in PopupAreaManager. The area is locked, ready to be opened, or open. If it is open, the row shows its income and the price
// of its next level.
class AreaDetail : public LevelUpRow
{
public:
    Ref<Label> ownerLabel;
    Ref<Object> upgradeInfoButton;
    Ref<PriceButton> openButtonObj;

    void UpdateUI(int idx);    // `idx` is the area's index in AreaTable

    void OnOpenButtonClick();
    void OnUpgradeButtonClick();
    void OnUpgradeInfoButtonClick();

private:
    void ShowOpen(int level);
    void ShowClosed(bool isUnlocked);

    AreaInfo _info;
};
