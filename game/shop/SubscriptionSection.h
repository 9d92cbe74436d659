#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/shop/ShopSection.h"
#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"

// The shop section for ad-skip tickets, the gem ticket and the subscription. The gem ticket gives gems every day for a month. The
// subscription raises the player's income. Each button opens a SubscriptionPopup.
class SubscriptionSection : public ShopSection
{
public:
    Ref<Label> adSkipLabel;
    Ref<Countdown> cashTicketTime, subscriptionTime;

    void UpdateUI() override;

    void OnTicketShopButtonClick();
    void OnCashTicketShopButtonClick();
    void OnSubscriptionShopButtonClick();

protected:
    void OnCreate() override { UpdateUI(); }
};

// One product in a SubscriptionPopup, with its description and a button to buy it.
class SubscriptionListItem : public Component
{
public:
    std::string shopId;    // id of the product in SubscriptionShopTable
    Ref<Label> descLabel;
    Ref<Button> purchaseButton;

    void UpdateUI();
    void OnPurchaseButtonClick();

protected:
    void OnCreate() override;
};

// Base class for the popups that sell ad-skip tickets, the gem ticket and the subscription. It shows how many tickets the player has, or
// how long the gem ticket or the subscription remains valid.
class SubscriptionPopup : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};

    Ref<Label> countLabel, descLabel;
    Ref<Countdown> timeLabel;
    Ref<Object> purchasedPivot;

    void Init() { UpdateUI(); }

    virtual void UpdateUI();
};

class PopupTicketShop : public SubscriptionPopup
{
public:
    void UpdateUI() override;
};

class PopupCashTicketShop : public SubscriptionPopup
{
public:
    void UpdateUI() override;
};

class PopupSubscriptionShop : public SubscriptionPopup
{
public:
    void UpdateUI() override;
    void OnTermsButtonClick();
    void OnPrivacyButtonClick();
};
