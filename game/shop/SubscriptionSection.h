#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/shop/ShopSection.h"
#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"

// Film tickets, gems for every day of a month, and lamplight that brings more of everything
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

// What is in one of them, and the button that takes it
class SubscriptionListItem : public Component
{
public:
    std::string shopId;
    Ref<Label> descLabel;
    Ref<Button> purchaseButton;

    void UpdateUI();
    void OnPurchaseButtonClick();

protected:
    void OnCreate() override;
};

// How much of it there is, or how long it still lasts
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
