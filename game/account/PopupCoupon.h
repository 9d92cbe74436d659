#pragma once

#include "engine/ui/TextField.h"
#include "game/ui/Popup.h"

// Takes a coupon's code and brings what it is worth.
class PopupCoupon : public Popup
{
public:
    Ref<TextField> input;

    void Init(const std::string& coupon = {});    // a link's code stands there already, and stays as it is
    void OnUseCouponButtonClick();

private:
    bool _isDeepLink = false;
};

// Opens the coupons for links that lead into the garden, once one can see it: "velumeorchid://options/code?q=LANTERN"
class MyDeepLinkManager : public Component
{
protected:
    void OnStart() override;

private:
    Task _listen();
};
