#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/WidgetTween.h"
#include "game/tables/AreaTable.h"
#include "game/tables/HumanCharTable.h"
#include "game/ui/Flash.h"

// The row of one of the folk: what they earn and the price of their next level, or when they will come.
class HumanDetail : public Component
{
public:
    Ref<Label> levelLabel, nameLabel, getValueLabel, addValueLabel, unlockDescLabel, levelUpValueLabel, disLevelUpValueLabel;
    Ref<Sprite> humanSprite;
    Ref<Widget> content;
    Ref<Object> unlockPivot, lockPivot, levelPivot, upgradeButtonObj, disUpgradeButtonObj, maxButtonObj, spLevelUpDescLabel;
    Ref<Flash> levelUpEffObj;
    std::vector<Ref<WidgetTween>> pumping;    // of what has changed

    void UpdateUI(int idx);    // by the place of their area in the table

    void OnUpgradeButtonClick();

private:
    void ShowLevel(int level);
    void ShowButton(const Ref<Object>& shown);
    void StartLevelUpEffNew();

    AreaInfo _areaInfo;
    HumanCharInfo _info;
    int _index = 0;
};
