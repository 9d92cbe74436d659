#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

// A button for a rewarded ad. If the player has an ad-skip ticket, the button shows that a tap uses the ticket instead. Without a network
// connection, the button looks unavailable. The onClick method must call RewardedAd::Watch().
//
//     <AdButton style="ad" text="UICommon/BTN_Open" onClick="OnAdButtonClick"/>
//     <AdButton style="watch" onClick="OnAdButtonClick"/>
class AdButton : public Button
{
public:
    Ref<Sprite> adIcon;
    Ref<Label> adLabel;     // says whether a tap starts an ad or uses a ticket; nullptr in the "ad" style, unless the layout adds one
    bool isFree = false;    // true if the reward needs neither an ad nor a ticket

protected:
    void OnClick() override;
    void OnUpdate() override;
};
