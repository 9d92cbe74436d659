#include "game/shop/RecipeShop.h"

#include "game/making/MakingTutorial.h"
#include "game/making/RecipePopups.h"
#include "game/shop/Purchase.h"
#include "game/shop/RecipeSales.h"
#include "game/tables/constants/MakingConstants.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PopupRewardInfo.h"

LAYOUT(RecipeShop, fixedRecipeIconSprite, _fixedRecipeNameLabel, _upgradeLevelLabel, _remainRefreshTImeLabel, fixedButton, randomButton,
       upgradeButton, _fixedRecipeAblePivot, _fixedRecipeDisablePivot, upgradeHelp, ShowOffer, OnPurchaseFixedRecipeButtonClick,
       OnPurchaseRandomRecipeButtonClick, OnUpgradeButtonClick, OnShowPopupMakingDetail, OnShowPopupRecipeShopInfo);

static const bool isInShop = ShopEntry::Add({.order = 50,
                                             .name = "recipes",
                                             .term = "UIMenu/Shop_Recipes",
                                             .layout = "RecipeShop",
                                             .isShown = MakingTutorial::HasBegun,
                                             .onHelp = PopupManager::ShowByButton<PopupRecipeShopHelp>});

void RecipeShop::OnCreate()
{
    ShowOffer();
}

void RecipeShop::ShowOffer()
{
    _offer = RecipeSales::Offer();
    _fixedRecipeAblePivot->SetActive(_offer.has_value());
    _fixedRecipeDisablePivot->SetActive(!_offer);
    if (_offer)
    {
        const std::string id = _offer->RewardInfo.RewardValue;
        fixedRecipeIconSprite->SetRecipeIcon(id);
        _fixedRecipeNameLabel->SetTerm("MakingName/" + id);
        _remainRefreshTImeLabel->CountTo(RecipeSales::EndOfOffer());
    }
    UpdateUI();
}

void RecipeShop::UpdateUI()
{
    const MakingConstants& common = *MakingConstants::Instance();
    fixedButton->Show(common.FixRecipeChestCash);
    randomButton->Show(common.RecipeChestCash, _offer ? randomButton->StateOf(common.RecipeChestCash) : PriceState::Max);

    const auto price = RecipeSales::SlotPrice();
    _upgradeLevelLabel->SetText(price ? Text("UIMenu/MakingShop_UpgradeStep", RecipeSales::NextSlot()) : Text("UICommon/BTN_Max"));
    upgradeHelp->SetActive(price.has_value());
    upgradeButton->Show(price.value_or(0), price ? upgradeButton->StateOf(*price) : PriceState::Max);
}

void RecipeShop::Buy(std::optional<EventChestRewardInfo> (*take)())
{
    std::optional<EventChestRewardInfo> taken;
    if (Purchase::Make([&] { return (taken = take()).has_value(); }))
        PopupManager::instance->ShowPopup<PopupOpenRecipe>(taken->RewardInfo.RewardValue, true);
    ShowOffer();
}

void RecipeShop::OnPurchaseFixedRecipeButtonClick()
{
    Buy(RecipeSales::TakeOffer);
}

void RecipeShop::OnPurchaseRandomRecipeButtonClick()
{
    Buy(RecipeSales::TakeRandom);
}

void RecipeShop::OnUpgradeButtonClick()
{
    if (RecipeSales::SlotPrice() && Purchase::Make(RecipeSales::TakeSlot))
    {
        MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/MakingSlotOpen");
        upgradeButton->FadeInAtNewPrice();    // the next slot costs twice as much
    }
    UpdateUI();
}

void RecipeShop::OnShowPopupMakingDetail()
{
    SoundManager::PlayButton();
    PopupRewardInfo::Show(_offer->RewardInfo);
}

void RecipeShop::OnShowPopupRecipeShopInfo()
{
    PopupManager::ShowByButton<PopupRecipeShopInfo>();
}
