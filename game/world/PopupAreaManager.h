#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/Sprite.h"
#include "game/tables/AreaTable.h"
#include "game/ui/Popup.h"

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
