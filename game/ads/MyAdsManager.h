#pragma once

#include "game/ads/MyAdMediation.h"

// The films that many gifts ask for: one at a time, and without the garden's music.
class MyAdsManager
{
public:
    static void Init();

    static bool IsReadyRewardedVideo();

    // As a rule Success comes before Closed.
    static void ShowRewardedVideo(std::function<void(AdWatchResult)> callback);

    static bool IsAdShowing();
};

// What features ask for: a film, or one of the player's tickets in its place.
class RewardedAd
{
public:
    static bool HasTicket();

    // `onEarned` is called once the gift is earned, even when who asks is gone by then: it gives, and touches no widget that could be gone.
    // Otherwise the player is told why not.
    static void Watch(std::function<void()> onEarned);
};
