#pragma once

#include "engine/objects/Component.h"

enum class AdWatchResult
{
    Success,    // seen to its end
    Fail,       // none could be shown
    Closed
};

// The island's small films. Many gifts ask for one.
class MyAdsManager
{
public:
    static bool IsReadyRewardedVideo();

    // Success comes before Closed.
    static void ShowRewardedVideo(std::function<void(AdWatchResult)> callback);

    static bool IsAdShowing();
};

// What features ask for: a film, or one of the player's tickets in its place.
class FilmOffer
{
public:
    static bool HasTicket();

    // `onEarned` is called once the gift is earned, even when who asks is gone by then: it gives, and touches no widget that could be gone.
    // Otherwise the player is told why not.
    static void Take(std::function<void()> onEarned);
};
