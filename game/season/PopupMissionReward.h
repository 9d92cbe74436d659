#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/ProgressBar.h"
#include "game/season/SeasonPass.h"
#include "game/sky/ConstellationDiagram.h"
#include "game/ui/Popup.h"
#include "game/ui/RewardItems.h"

// One of the rewards for a step of the season pass, with the button that collects it.
class SeasonReward : public Component
{
public:
    Ref<RewardItemA> rewardItem;
    Ref<Object> getButtonObj, checkObj, lockObj;

    void Init(const PremiumPassInfo& step);

    void OnGetButtonClick();
    void OnShowPopupPremiumPassButtonClick();

private:
    void Give();
    RewardInfo WorthNow() const;

    PremiumPassInfo _step;
};

// One step of the season pass: the number of missions needed to reach it, its free reward and its premium reward.
class MissionRewardListItem : public Component
{
public:
    Ref<SeasonReward> normalReward, premiumReward;
    Ref<Label> countLabel;
    Ref<Object> reachedObj;    // visible once the player has completed enough missions

    void Init(const std::pair<PremiumPassInfo, PremiumPassInfo>& step);
};

// The season pass popup. It shows the season's constellation and, below it, the steps with their rewards.
class PopupMissionReward : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};

    Ref<MySuperScrollListWrapper> wrapper;
    Ref<ConstellationDiagram> figure;
    Ref<Sprite> markSprite;
    Ref<Label> seasonLabel, seasonDateLabel, missionCountLabel;
    Ref<ProgressBar> bar;
    Ref<Object> purchasePivot, boughtObj, eventSpriteObj;    // `eventSpriteObj` marks the premium pass during the Black Friday sale

    void Init();

    void OnPurchaseButtonClick();

private:
    void ShowSeason();

    std::string _season;    // the season that the popup shows
};
