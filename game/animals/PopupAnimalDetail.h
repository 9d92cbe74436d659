#pragma once

#include "engine/ui/Islet.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/WidgetTween.h"
#include "game/tables/AnimalTable.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

// One kind of animal, to turn and look at: what it gives, how many there are, and all one can do with it.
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
    Ref<MySuperScrollListWrapper> wrapper;    // its levels
    Ref<Flash> newLevelUpEff;
    std::vector<Ref<WidgetTween>> pumping;    // of what a level has changed

    void Init(const AnimalInfo& info);
    void UpdateUI();

    void OnRecallButtonClick();
    void OnLevelUpButtonClick();
    void OnKeepButtonClick();
    void OnGetOutButtonClick();

private:
    void ShowValues(int level);
    void ShowCall();

    AnimalInfo _info;
};
