#pragma once

#include "game/ads/AdButton.h"
#include "game/shop/MaterialSales.h"
#include "game/shop/ShopSection.h"
#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

class MaterialShopListItem : public Component
{
public:
    Ref<Sprite> materialImgSprite;
    Ref<Label> countLabel;
    Ref<PriceButton> purchaseButtonObj;
    Ref<Object> freeButtonObj, checkObj;

    void Init(const MaterialShopInfo& materialShopInfo, int num, bool isTaken);
    void OnPurchaseButtonClick();
    void OnShowPopupRewardInfo();

private:
    MaterialShopInfo _info;
    int _num = 0;
};

// Six materials, and others after some hours or a film
class MaterialShop : public ShopSection
{
public:
    std::vector<Ref<MaterialShopListItem>> materialShopListItems;
    Ref<Countdown> remainRefreshTimeLabel;
    Ref<Label> adCountLabel;
    Ref<AdButton> adButtonObj;
    Ref<Object> disAdButtonObj;

    void UpdateUI() override;    // the prices
    void ShowOffer();
    void OnOtherThings();    // have come by themselves
    void OnAdRefreshButtonClick();

protected:
    void OnCreate() override;

private:
    MaterialSales::Offer _offer;
};

class PopupMaterialShopHelp : public Popup
{
};
