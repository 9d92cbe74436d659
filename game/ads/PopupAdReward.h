#pragma once

#include "engine/ui/Islet.h"
#include "game/ads/AccContents.h"
#include "game/ads/AdButton.h"
#include "game/ui/Popup.h"

// A visitor has something for whoever watches a film: hearts, stars or gems.
class PopupAdReward : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .onClose = OnClose::Save};

    Ref<Islet> islet;
    Ref<Label> titleLabel, descLabel, rewardValueLabel;
    Ref<Sprite> rewardSprite;
    Ref<AdButton> getButtonObj;
    Ref<AccContents> bonuses;

    void Init(RewardType type);
    void OnGetButtonClick();

    bool IsPresent() const;    // whoever is new gets the first one without a film

private:
    void ShowValue();
    static void Earn(RewardType type, double value);

    RewardType _rewardType{};
    double _rewardValue = 0;
};
