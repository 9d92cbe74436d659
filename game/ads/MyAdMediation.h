#pragma once

#include "engine/device/RewardedAdService.h"
#include "game/core/Singletons.h"

enum class AdWatchResult
{
    Success,    // watched to the end
    Fail,       // no ad could be shown
    Closed      // the ad has closed; usually follows Success
};

// An ad for another game by the same developers. This struct is unused.
struct InHouseAdInfo
{
    std::string AppName;
    std::string MovieUrl;
    std::string InstallId;
};

// Connects the game to the current RewardedAdService: shows the service's ads and reports their results to the caller.
class MyAdMediation : public Singleton<MyAdMediation>
{
public:
    void Init();

    bool IsRewardVideoAdLoaded() const { return RewardedAdService::Current().isAvailable(); }

    // Shows an ad. `callback` can be called more than once, because Closed usually follows Success. Calling this function again replaces
    // the previous callback.
    void ShowRewardedVideo(std::function<void(AdWatchResult)> callback);

protected:
    void OnPause(bool isPaused) override;

private:
    Task _failAfterTimeout();
    void HandleEvent(RewardedAdService::Event event, const std::string& details);
    void Report(AdWatchResult result);

    bool _isReady = false;
    std::function<void(AdWatchResult)> _callbackRewardVideo;
    TaskHandle _timeout;
};
