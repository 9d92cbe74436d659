#pragma once

#include "game/shop/ShopSection.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

// Some hours of hearts or stars at once
class ShopTimeListItem : public Component
{
public:
    int kind = 1;
    Ref<Label> rewardLabel, ticketLabel;
    Ref<Sprite> goodsSprite, ticketSprite, rewardIcon;
    Ref<Object> ticketButton, noticeObj;
    Ref<PriceButton> purchaseButtonObj;

    void UpdateUI();
    void OnPurchaseButtonClick();

protected:
    void OnCreate() override;
};

class TimeShop : public ShopSection
{
public:
    std::vector<Ref<ShopTimeListItem>> goods;

    void UpdateUI() override;
};

class PopupTimeShopHelp : public Popup
{
};
