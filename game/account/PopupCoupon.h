#pragma once

#include "engine/ui/TextField.h"
#include "game/ui/Popup.h"

// The popup in which the player redeems a coupon code.
class PopupCoupon : public Popup
{
public:
    Ref<TextField> input;

    void Init(const std::string& coupon = {});    // `coupon` is the code from a deep link, if there is one; the player can't edit it
    void OnUseCouponButtonClick();

private:
    bool _isDeepLink = false;
};

// Receives deep links such as "velumeorchid://options/code?q=LANTERN". Opens PopupCoupon with the link's code, once any cinematic or
// loading overlay is gone.
class MyDeepLinkManager : public Component
{
protected:
    void OnStart() override;

private:
    Task _listen();
};
