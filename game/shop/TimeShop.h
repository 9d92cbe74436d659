#pragma once

#include "game/shop/ShopSection.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

// One product of TimeGoods: 1, 6 or 12 hours' worth of hearts or stars.
class ShopTimeListItem : public Component
{
public:
    int kind = 1;    // number of the product in TimeGoods, 1 to 6
    Ref<Label> rewardLabel, ticketLabel;
    Ref<Sprite> goodsSprite, ticketSprite, rewardIcon;
    Ref<Object> ticketButton, noticeObj;
    Ref<PriceButton> purchaseButtonObj;

    void UpdateUI();
    void OnPurchaseButtonClick();

protected:
    void OnCreate() override;
};

// The shop section for the products that TimeGoods sells.
class TimeShop : public ShopSection
{
public:
    std::vector<Ref<ShopTimeListItem>> goods;

    void UpdateUI() override;
};

// Explains how the player can get several hours' worth of income at once.
class PopupTimeShopHelp : public Popup
{
};
