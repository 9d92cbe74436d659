#pragma once

#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"

// The popup for the boosting event, which multiplies the player's income. Shows the factor and the time left.
class PopupBoostingEventInfo : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::WriteLocally};

    Ref<Countdown> timeLabel;

    void Init();
};

// Sets the text of the Label on the same object to the boosting event's factor, such as "X1.5".
class BoostingFactor : public Component
{
protected:
    void OnEnable() override;
};
