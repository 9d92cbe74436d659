#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Islet.h"
#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/WidgetTween.h"
#include "game/rules/HumanHelper.h"
#include "game/ui/Popup.h"

// The work of one of the folk: how good they are at it, and the baskets that fill while nobody looks.
class PopupHumanJob : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    Ref<Islet> islet;
    Ref<Label> nameLabel, levelLabel, jobExpLabel, levelUpLabel, progressLabel, remainLabel;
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
    void Fly(const std::string& materialId, Vector3 from, double delay);    // into the bag

    HumanHelper _human;
};

// A basket: full, empty, for sale or still to come.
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

// All levels of a job: what each needs and brings.
class PopupHumanJobDetail : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<MySuperScrollListWrapper> wrapper;

    void Init(const std::string& humanId);
};

class HumanJobDetailListItem : public Component
{
public:
    Ref<Box> bgSprite;
    Ref<Label> levelLabel, expLabel, effectLabel;
    Ref<Object> noNewObj, doneMark;
    std::vector<Ref<Sprite>> newMaterials;
    std::vector<Ref<Widget>> newMaterialTiles;

    void Init(const HumanJobTableInfo& info);

    static std::string EffectOf(const BuffInfo& buff);    // "Baskets +1"
};

// A page that explains it with pictures and one sentence
class PopupJobHelp : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};
};
