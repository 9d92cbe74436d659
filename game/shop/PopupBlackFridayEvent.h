#pragma once

#include "game/ui/Popup.h"
#include "game/ui/RewardItems.h"

// One of the things that stand under the lamps
class SaleItem : public Component
{
public:
    std::vector<Ref<RewardItemFN>> rewards;
    Ref<Object> buttonObj, takenObj;

    void Init(std::span<const RewardInfo> rewards, bool isTaken);
};

// The folk's great tidying: the attics are emptied, and what nobody needs stands under the lamps.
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
    void OnDisableButtonClick();
    void OnNoShowButtonClick();
};
