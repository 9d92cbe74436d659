#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/ProgressBar.h"
#include "game/season/SeasonPass.h"
#include "game/sky/ConstellationDiagram.h"
#include "game/ui/Popup.h"
#include "game/ui/RewardItems.h"

// A present at a step of the season: it waits there until the player takes it.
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

// A step of the season: so many wishes, and what they bring on both sides.
class MissionRewardListItem : public Component
{
public:
    Ref<SeasonReward> normalPresent, premiumPresent;
    Ref<Label> countLabel;
    Ref<Object> reachedObj;

    void Init(const std::pair<PremiumPassInfo, PremiumPassInfo>& step);
};

// The steps of this season under its figure.
class PopupMissionReward : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};

    Ref<MySuperScrollListWrapper> wrapper;
    Ref<ConstellationDiagram> figure;
    Ref<Sprite> markSprite;
    Ref<Label> seasonLabel, seasonDateLabel, missionCountLabel;
    Ref<ProgressBar> bar;
    Ref<Object> purchasePivot, boughtObj, eventSpriteObj;

    void Init();

    void OnPurchaseButtonClick();
};
