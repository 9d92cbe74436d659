#pragma once

#include "engine/ui/Islet.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/WidgetTween.h"
#include "game/tables/AnimalTable.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

// The page for one kind of animal: a model that the player can turn, what the animal gives, and how many the player has. Its
// buttons level up the animal, summon another one, remove one from the island or bring it back.
class PopupAnimalDetail : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<Islet> islet;
    Ref<Label> nameLabel, levelLabel, countLabel, recallCountLabel, keepCountLabel;
    Ref<Label> getHeartValueLabel, addHeartValueLabel, getStarValueLabel, addStarValueLabel;
    Ref<ProgressBar> bar;
    Ref<Object> openPivot, lockPivot, levelPivot, levelUpButtonObj, getOutButtonObj, keepButtonObj;
    Ref<PriceButton> recallButtonObj;
    Ref<MySuperScrollListWrapper> wrapper;    // a row for each level
    Ref<Flash> newLevelUpEff;
    std::vector<Ref<WidgetTween>> pumping;    // make the amounts of hearts and stars pulse after a level-up

    void Init(const AnimalInfo& info);
    void UpdateUI();

    void OnRecallButtonClick();
    void OnLevelUpButtonClick();
    void OnKeepButtonClick();
    void OnGetOutButtonClick();

private:
    void ShowValues(int level);
    void ShowMainButton();

    AnimalInfo _info;
};
