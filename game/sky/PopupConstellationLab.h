#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/sky/ConstellationDiagram.h"
#include "game/tables/ConstellationsLabTable.h"
#include "game/ui/Popup.h"

// A constellation's lab, where the player restores its stars step by step. Each step gives a permanent buff, and requires a certain level
// of the area where the constellation's character lives.
class PopupConstellationLab : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};
    static Ref<PopupConstellationLab> instance;

    Ref<ConstellationDiagram> figure;
    Ref<Widget> night;    // the night sky in the background
    Ref<Sprite> constSignSprite, managerSprite, buffSprite, rewardSprite, areaSprite;
    Ref<Label> nameLabel, birthLabel, managerNameLabel, countLabel, descLabel, rewardLabel, areaLabel, levelLabel;
    Ref<Object> stepPivot, nextPivot, finButtonObj, levelUpButtonObj, disLevelUpButtonObj, reachedObj, rewardPivot;
    Ref<Object> heading;    // above the card: the constellation's sign, dates and character, and the button that shows it in the sky
    Ref<MySuperScrollListWrapper> wrapper;

    void Init(const std::string& id);
    void UpdateUI();

    void OnUpgradeButtonClick();
    void OnShowConstellationButtonClick();
    void OnShowPopupAreaManager();
    void DestroyMe() override;

private:
    void ShowSteps(int level);
    Task _showCompletion();
    void LetStarFly(int step);

    std::string _id;
    std::vector<ConstellationsLabTableInfo> _steps;
    int _shownLevel = -1;    // the lab's level when the steps were last drawn; -1 if they haven't been drawn yet
};

// A step in the list at the bottom of PopupConstellationLab.
class ConstellationLabListItem : public Component
{
public:
    Ref<Sprite> buffSprite, rewardSprite;
    Ref<Label> levelLabel, descLabel, rewardLabel;
    Ref<Object> checkObj;

    void Init(const ConstellationsLabTableInfo& step);
    void OnRewardInfoButtonClick();

    static std::string GetEffectText(const ConstellationsLabTableInfo& step);
    static std::string GetRewardText(const RewardInfo& reward);

private:
    RewardInfo _reward;
};
