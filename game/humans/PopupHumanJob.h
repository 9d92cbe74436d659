#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Islet.h"
#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/WidgetTween.h"
#include "game/rules/HumanHelper.h"
#include "game/ui/Popup.h"

// Shows a character's job: its level, and its baskets, which fill with materials even while the game is closed. Each basket holds one kind
// of material.
class PopupHumanJob : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    Ref<Islet> islet;
    Ref<Label> nameLabel, levelLabel, jobExpLabel, levelUpLabel, progressLabel, remainLabel, touchRestLabel;
    Ref<Label> timeLabel, uniqueLabel, amountLabel, twiceLabel;
    Ref<ProgressBar> jobExpBar, progressBar;
    Ref<Button> levelUpButton, takeAllButton;
    Ref<Object> bagButton;
    Ref<WidgetTween> bagPumping;
    Ref<MySuperScrollListWrapper> wrapper;    // the baskets

    void Init(const std::string& humanId);
    void DestroyMe() override;

    void OnJobLevelUpClick();
    void OnGetAllMaterialRewardClick();
    void OnShowHumanJobDetail();
    void OnShowInventory();
    void OnHelpButtonClick();

private:
    void UpdateAllUI();
    void UpdateUIJobExp();
    void UpdateUIProgress();
    void UpdateUIMaterialList();
    Task _openBasket(int index, Vector3 place);
    Task _buyBasket();
    void Fly(const std::string& materialId, Vector3 from, double delay);    // makes a material's icon fly from a basket into the bag

    HumanHelper _human;
};

// A cell in the basket grid: full, empty, for sale or locked.
class HumanJobListItem : public Component
{
public:
    Ref<Widget> bgSprite;
    Ref<Sprite> materialIcon;
    Ref<Label> countLabel, priceLabel;
    Ref<Object> fullPivot, emptyPivot, buyPivot, lockedPivot, twiceMark;

    void Init(const HumanHelper& human, int index);

    int Index() const { return _index; }

private:
    int _index = 0;
};

// Lists all levels of a job: the experience that each one requires, its effect, and the new materials that it brings.
class PopupHumanJobDetail : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<MySuperScrollListWrapper> wrapper;

    void Init(const std::string& humanId);
};

// A row in PopupHumanJobDetail, for one level of a job.
class HumanJobDetailListItem : public Component
{
public:
    Ref<Box> bgSprite;
    Ref<Label> levelLabel, expLabel, effectLabel;
    Ref<Object> noNewObj, doneMark;
    std::vector<Ref<Sprite>> newMaterials;
    std::vector<Ref<Widget>> newMaterialTiles;

    void Init(const HumanJobTableInfo& info);

    static std::string EffectOf(const BuffInfo& buff);    // describes the effect of a level, for example "Baskets +1"
};

// Explains how jobs work, with pictures and a single sentence.
class PopupJobHelp : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};
};
