#pragma once

#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"

// The days on which everything gives more: how much more, and for how long.
class PopupBoostingEventInfo : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::WriteLocally};

    Ref<Countdown> timeLabel;

    void Init();
};

// "X1.5", as it is now
class BoostingFactor : public Component
{
protected:
    void OnEnable() override;
};
