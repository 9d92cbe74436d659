#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "game/wardrobe/HumanSkillButton.h"

// The quick menu's content: a button for each character's skill, and a button that uses all skills at once. The top row shows how many
// chests, film tickets and vouchers for hours of income the player has.
class QuickMenuInfo : public Component
{
public:
    static inline Ref<QuickMenuInfo> instance;

    Ref<Box> sheet;    // the background, whose height depends on the number of skills
    Ref<Grid> grid;
    Ref<Object> closeButton, allUsePivot;
    Ref<Button> allUseButton;
    Ref<Object> goodsPivot;
    Ref<Label> _premiumChestCountLabel, _normalChestCountLabel, _heartTimeStoneCountLabel, _starTimeStoneCountLabel,
        _adSkipTicketCountLabel;
    Action onClose;    // closes the quick menu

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
