#pragma once

#include "game/shop/ShopSection.h"
#include "game/tables/EventChestRewardTable.h"
#include "game/ui/Countdown.h"
#include "game/ui/PriceButton.h"
#include "game/ui/RewardItems.h"

// A recipe by name, a surprise, and one more place at the machine
class RecipeShop : public ShopSection
{
public:
    Ref<RewardIcon> fixedRecipeIconSprite;
    Ref<Label> _fixedRecipeNameLabel, _upgradeLevelLabel;
    Ref<Countdown> _remainRefreshTImeLabel;
    Ref<PriceButton> fixedButton, randomButton, upgradeButton;
    Ref<Object> _fixedRecipeAblePivot, _fixedRecipeDisablePivot;

    void UpdateUI() override;    // the prices
    void ShowOffer();

    void OnPurchaseFixedRecipeButtonClick();
    void OnPurchaseRandomRecipeButtonClick();
    void OnUpgradeButtonClick();
    void OnShowPopupMakingDetail();
    void OnShowPopupRecipeShopInfo();

protected:
    void OnCreate() override;

private:
    void Open(std::optional<EventChestRewardInfo> (*take)());

    std::optional<EventChestRewardInfo> _offer;
};
