#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

// Asks for a film, or for a ticket in its place: it shows which, and when there is neither. What it gives comes by RewardedAd::Watch.
//
//     <AdButton style="ad" text="UICommon/BTN_Open" onClick="OnAdButtonClick"/>
//     <AdButton style="watch" onClick="OnAdButtonClick"/>
class AdButton : public Button
{
public:
    Ref<Sprite> adIcon;
    Ref<Label> adLabel;        // of one that says what it asks for
    bool isPresent = false;    // it asks for nothing

protected:
    void OnUpdate() override;
};
