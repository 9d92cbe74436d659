#pragma once

#include "game/ads/MyAdMediation.h"

// Shows rewarded ads, one at a time. The game's music pauses during an ad.
class MyAdsManager
{
public:
    static void Init();

    static bool IsReadyRewardedVideo();

    // Shows an ad. `callback` can be called more than once, because Closed usually follows Success.
    static void ShowRewardedVideo(std::function<void(AdWatchResult)> callback);

    static bool IsAdShowing();
};

// A reward for watching an ad. If the player has an ad-skip ticket, the game uses the ticket instead of showing an ad.
class RewardedAd
{
public:
    static bool HasTicket();

    // Shows an ad or uses a ticket, and calls `onEarned` once the player has earned the reward. By then, the popup that called Watch() may
    // have been destroyed, so `onEarned` must hold it as a Ref and check that for nullptr. If no ad can be shown, the player sees a message
    // instead.
    static void Watch(std::function<void()> onEarned);
};
