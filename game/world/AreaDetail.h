#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/WidgetTween.h"
#include "game/tables/AreaTable.h"
#include "game/ui/Flash.h"

// An area in the list: locked, waiting to be opened, or open with its income and the price of its next level.
class AreaDetail : public Component
{
public:
    Ref<Label> levelLabel, nameLabel, getValueLabel, addValueLabel, unLockDescLabel, levelUpValueLabel, disLevelUpValueLabel,
        disLevelUpDescLabel2, disLevelUpValueLabel2, opneValueLabel, disOpneValueLabel;
    Ref<Sprite> areaSprite;
    Ref<Widget> content, tile;
    Ref<Object> unLockPivot, lockPivot, levelPivot, upgradeInfoButton, upgradeButtonObj, disUpgradeButtonObj, disUpgradeButtonObj2,
        maxButtonObj, openButtonObj, disOpenButtonObj, spLevelDescLabel;
    Ref<Flash> levelUpEffObj;                 // shines and sparkles over the row
    std::vector<Ref<WidgetTween>> pumping;    // of what has changed

    void UpdateUI(int idx);    // by its place in the table

    void OnOpenButtonClick();
    void OnUpgradeButtonClick();
    void OnUpgradeInfoButtonClick();

private:
    void ShowOpen(int level);
    void ShowClosed(bool isUnlocked);
    void ShowButton(const Ref<Object>& shown);
    void StartLevelUpEffNew();

    AreaInfo _info;
    int _index = 0;
};
