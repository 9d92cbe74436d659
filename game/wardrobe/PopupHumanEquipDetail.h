#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/wardrobe/CostumeTile.h"
#include "game/wardrobe/MyUIHumanController.h"
#include "game/wardrobe/SkillCard.h"

// One piece of a costume, tried on: what it gives, its levels, and what belongs to it.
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
    Ref<MySuperScrollListWrapper> wrapper;    // its levels
    Ref<Flash> levelUpEffObj, gradeEffObj;

    void Init(const HumanEquipTableInfo& info, const std::string& humanId);    // on whose page; nobody's in the book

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

// A whole costume: its pieces, and what somebody can do who wears all of them.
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
