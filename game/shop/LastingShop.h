#pragma once

#include "engine/ui/Label.h"
#include "game/shop/ShopSection.h"
#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"

// Film tickets, gems for every day of a month, and lamplight that brings more of everything
class LastingShop : public ShopSection
{
public:
    void UpdateUI() override {}    // what runs hangs on the garden's screen

    void OnTicketShopButtonClick();
    void OnCashTicketShopButtonClick();
    void OnSubscriptionShopButtonClick();
};

// What is in one of them, and the button that takes it
class LastingListItem : public Component
{
public:
    std::string shopId;
    Ref<Label> descLabel;

    void OnPurchaseButtonClick();

protected:
    void OnCreate() override;
};

// How much of it there is, or how long it still lasts
class LastingPopup : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};

    Ref<Label> countLabel;
    Ref<Countdown> timeLabel;
    Ref<Object> purchasedPivot;

    void Init() { UpdateUI(); }

    virtual void UpdateUI() = 0;

protected:
    void ShowUntil(Ticks end);
};

class PopupTicketShop : public LastingPopup
{
public:
    void UpdateUI() override;
};

class PopupCashTicketShop : public LastingPopup
{
public:
    void UpdateUI() override;
};

class PopupSubscriptionShop : public LastingPopup
{
public:
    void UpdateUI() override;
    void OnTermsButtonClick();
    void OnPrivacyButtonClick();
};
