#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/Sprite.h"
#include "game/tables/AreaTable.h"
#include "game/ui/Popup.h"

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

    bool IsUpgradeArea = false;    // an area has been levelled here

    void Init(PopupCallback callback);

    void OnTab(bool isHumans);
    void UpdateUI();
    void DestroyMe() override;

private:
    Task _updateEverySecond();
};
