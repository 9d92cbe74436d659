#pragma once

#include "game/ads/AdButton.h"
#include "game/shop/MaterialSales.h"
#include "game/shop/ShopSection.h"
#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

// One of the materials for sale.
class MaterialShopListItem : public Component
{
public:
    Ref<Sprite> materialImgSprite;
    Ref<Label> countLabel;
    Ref<PriceButton> purchaseButtonObj;
    Ref<Object> freeButtonObj, checkObj;

    void Init(const MaterialShopInfo& materialShopInfo, int index, bool isTaken);    // `index` is the material's index in the offer
    void OnPurchaseButtonClick();
    void OnShowPopupRewardInfo();

private:
    MaterialShopInfo _info;
    int _index = 0;
};

// The shop section for the materials that MaterialSales sells.
class MaterialShop : public ShopSection
{
public:
    std::vector<Ref<MaterialShopListItem>> materialShopListItems;
    Ref<Countdown> remainRefreshTimeLabel;
    Ref<Label> adCountLabel;
    Ref<AdButton> adButtonObj;
    Ref<Object> disAdButtonObj;    // replaces the ad button once the player has used up the day's ads

    void UpdateUI() override;    // shows which prices the player can afford, and how many ads are left today
    void ShowOffer();
    void OnOfferEnd();    // called when the countdown ends; shows the new materials
    void OnAdRefreshButtonClick();

protected:
    void OnCreate() override;

private:
    MaterialSales::Offer _offer;
};

// Explains what materials are for, and that new ones arrive every few hours.
class PopupMaterialShopHelp : public Popup
{
};
