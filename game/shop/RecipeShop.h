#pragma once

#include "game/shop/ShopSection.h"
#include "game/tables/EventChestRewardTable.h"
#include "game/ui/Countdown.h"
#include "game/ui/PriceButton.h"
#include "game/ui/RewardItems.h"

// The shop section for the recipes and crafting machine slots that RecipeSales sells.
class RecipeShop : public ShopSection
{
public:
    Ref<RewardIcon> fixedRecipeIconSprite;
    Ref<Label> _fixedRecipeNameLabel, _upgradeLevelLabel;
    Ref<Countdown> _remainRefreshTImeLabel;
    Ref<PriceButton> fixedButton, randomButton, upgradeButton;
    Ref<Object> _fixedRecipeAblePivot, _fixedRecipeDisablePivot;
    Ref<Object> upgradeHelp;    // says what another slot is for; hidden when none is left to buy

    void UpdateUI() override;    // shows which prices the player can afford
    void ShowOffer();

    void OnPurchaseFixedRecipeButtonClick();
    void OnPurchaseRandomRecipeButtonClick();
    void OnUpgradeButtonClick();
    void OnShowPopupMakingDetail();
    void OnShowPopupRecipeShopInfo();

protected:
    void OnCreate() override;

private:
    void Buy(std::optional<EventChestRewardInfo> (*take)());    // calls `take`, a RecipeSales function, and shows the recipe it returns

    std::optional<EventChestRewardInfo> _offer;
};
