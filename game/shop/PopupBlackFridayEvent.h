#pragma once

#include "game/ui/Popup.h"
#include "game/ui/RewardItems.h"

// One offer in the Black Friday popup.
class SaleItem : public Component
{
public:
    std::vector<Ref<RewardItemFN>> rewards;
    Ref<Object> buttonObj, takenObj;

    void Init(std::span<const RewardInfo> rewards, bool isTaken);
};

// The Black Friday popup, with three offers: the season's premium pass and two costumes.
class PopupBlackFridayEvent : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::WriteLocally};

    Ref<SaleItem> premiumPassItem, trainPackageItem, cakePackageItem;
    Ref<Label> dayLabel;

    void Init();

    void OnPremiumPassButtonClick();
    void OnTrainPackageButtonClick();
    void OnCakePackageButtonClick();
    void OnDisableButtonClick();    // tells the player that this offer is already bought
    void OnNoShowButtonClick();     // closes the popup and doesn't show it again today
};
