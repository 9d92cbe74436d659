#pragma once

#include "engine/ui/Islet.h"
#include "game/ads/AccContents.h"
#include "game/ads/AdButton.h"
#include "game/ui/Popup.h"

// The popup in which a unicorn offers hearts or stars for watching an ad, or a UFO offers gems.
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

    bool IsFree() const;    // true for a new player's first hearts, which need no ad

private:
    void ShowValue();    // updates the amount that the popup offers
    static void Earn(RewardType type, double value);

    RewardType _rewardType{};
    double _rewardValue = 0;
};
