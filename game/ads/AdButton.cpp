#include "game/ads/AdButton.h"

#include "engine/device/Device.h"
#include "engine/layout/Layout.h"
#include "game/ads/MyAdsManager.h"

LAYOUT(AdButton, adIcon, adLabel);

void AdButton::OnClick()
{
    Debounce();    // ignores taps for half a second, so that a double tap doesn't use two tickets
    Button::OnClick();
}

void AdButton::OnUpdate()
{
    isAvailable = Device::Current().hasNetwork;
    Button::OnUpdate();
    const bool hasTicket = RewardedAd::HasTicket();
    adIcon->sprite = hasTicket ? "icon_ticket" : "icon_film";
    adIcon->Owner()->SetActive(!isFree);
    if (adLabel)
        adLabel->SetTerm(isFree ? "UICommon/BTN_Get" : hasTicket ? "UICommon/BTN_UseTicket" : "UICommon/BTN_WatchAd");
}
