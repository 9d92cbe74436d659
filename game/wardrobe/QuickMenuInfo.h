#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "game/wardrobe/HumanSkillButton.h"

// The sheet of the quick menu: a button for everybody's talent, and one that uses all of them. On top, what one has of chests, hours and tickets.
class QuickMenuInfo : public Component
{
public:
    static inline Ref<QuickMenuInfo> instance;

    Ref<Box> sheet;    // as high as there are talents
    Ref<Grid> grid;
    Ref<Object> closeButton, allUsePivot;
    Ref<Button> allUseButton;
    Ref<Object> goodsPivot;
    Ref<Label> _premiumChestCountLabel, _normalChestCountLabel, _heartTimeStoneCountLabel, _starTimeStoneCountLabel,
        _adSkipTicketCountLabel;
    Action onClose;

    void OnAllUseSkillButtonClick();
    void OnSkillHelpButtonClick();
    void OnShowPopupShowByChest();
    void OnShowPopupShowByTimeStone();
    void OnShowPopupShowByTicket();
    void OnCloseButtonClick();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void UpdateUI();
    void UpdateMoneyInfo();

    std::vector<Ref<HumanSkillButton>> _buttons;
    TaskHandle _updating;
};
