#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/ads/AccContents.h"
#include "game/ui/Popup.h"

// Shows the income earned while the player was away. The player gets this income no matter how the popup is closed. If the game quits while
// the popup is open, the gift is there again at the next start.
class PopupOfflineResult : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .onClose = OnClose::Save};

    Ref<Label> talkLabel, timeLabel, maxLabel, heartLabel, starLabel;
    Ref<ProgressBar> timeBar;
    Ref<Object> getButton;
    Ref<AccContents> bonuses;

    void Init();

    void OnCloseButtonClick() override { Take(1); }

    void OnAdButtonClick();    // plays a rewarded ad, then gives the player the income with a bonus

private:
    void Take(double factor);    // gives the player the income, multiplied by `factor`, and closes the popup
    void ShowGains();

    double _waitingTime = 0;    // how long the player was away, in seconds; 0 once the player has taken the income
    double _heartRewardValue = 0, _starRewardValue = 0;
};
