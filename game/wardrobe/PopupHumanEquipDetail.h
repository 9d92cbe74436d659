#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/wardrobe/CostumeTile.h"
#include "game/wardrobe/MyUIHumanController.h"
#include "game/wardrobe/SkillCard.h"

// A costume item's page. It shows the item on a character, its buff and levels, and all items of the same costume.
class PopupHumanEquipDetail : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .hidesCounters = true};

    Ref<Islet> islet;
    Ref<CostumeTile> tile;
    Ref<Label> nameLabel, gradeLabel, descLabel, isSetLabel, unLockValueLabel;
    Ref<Object> setEquipPivot, setEquipInfoButtonObj, mountButton, unmountButton, levelUpPivot;
    Ref<Button> levelUpButtonObj;
    std::vector<Ref<Sprite>> setEquipSprites;
    std::vector<Ref<Box>> setEquipBgSprites;
    Ref<MySuperScrollListWrapper> wrapper;    // one row per level
    Ref<Flash> levelUpEffObj, gradeEffObj;

    void Init(const HumanEquipTableInfo& info, const std::string& humanId);    // `humanId` is empty if the player comes from the book

    void OnLevelUpButtonClick();
    void OnSetButtonClick();
    void OnShowSetEquipInfoButtonClick();

private:
    Task _levelUp();
    void UpdateUI();
    void ShowButtons();
    void ShowSetEquips();

    HumanEquipTableInfo _info;
    std::string _humanId;
};

// A complete costume's page. It shows the costume's items, and the skill that a character gets by wearing all of them.
class PopupSetEquipInfo : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .hidesCounters = true};

    Ref<Islet> islet;
    Ref<Label> nameLabel;
    Ref<SkillCard> skillCard;
    std::vector<Ref<CostumeTile>> tiles;

    void Init(int setNum);
};
