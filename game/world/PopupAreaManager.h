#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/Sprite.h"
#include "game/tables/AreaTable.h"
#include "game/ui/Popup.h"

// One area of the list: locked, waiting to be opened, or open with its income and the price of its next level.
class AreaListItem : public Component
{
public:
    Ref<Label> levelLabel, nameLabel, getValueLabel, addValueLabel, unLockDescLabel, levelUpValueLabel, disLevelUpValueLabel,
        opneValueLabel, disOpneValueLabel, needLabel;
    Ref<Sprite> areaSprite;
    Ref<Widget> content;
    Ref<Object> unLockPivot, lockPivot, levelPivot, upgradeButtonObj, disUpgradeButtonObj, needButtonObj, maxButtonObj, openButtonObj,
        disOpenButtonObj;

    void UpdateUI(int idx);

    void OnOpenButtonClick();
    void OnUpgradeButtonClick();

private:
    void ShowOpen(int level);
    void ShowClosed(bool isUnlocked);

    AreaInfo _info;
    int _index = 0;
};

// One of the folk: their income and the price of their next level, or when they will come.
class HumanListItem : public Component
{
public:
    Ref<Label> levelLabel, nameLabel, getValueLabel, addValueLabel, unLockDescLabel, levelUpValueLabel, spLevelUpValueLabel,
        disLevelUpValueLabel;
    Ref<Sprite> humanSprite;
    Ref<Widget> content;
    Ref<Object> unLockPivot, lockPivot, levelPivot, upgradeButtonObj, spUpgradeButtonObj, disUpgradeButtonObj, maxButtonObj;

    void UpdateUI(int idx);

    void OnUpgradeButtonClick();
    void OnUpgradeButtonHold();    // goes on levelling until the finger leaves, a special level comes or the hearts are gone
    void OnUpgradeButtonRelease();

private:
    Task _levelOn();

    AreaInfo _areaInfo;
    int _index = 0;
    TaskHandle _holding;
};

// The one screen for the areas and those who look after them.
class PopupAreaManager : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .onClose = OnClose::Save};
    static Ref<PopupAreaManager> instance;

    Ref<MySuperScrollListWrapper> areaWrapper, humanWrapper;
    Ref<Object> content, areaPage, humanPage, areaTab, humanTab, areaTabChosen, humanTabChosen;

    void Init(PopupCallback callback);

    void OnTab(bool isHumans);
    void UpdateUI();
    void DestroyMe() override;

private:
    Task _updateEverySecond();
};
