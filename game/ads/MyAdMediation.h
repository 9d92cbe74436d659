#pragma once

#include "engine/device/RewardedAdService.h"
#include "game/core/Singletons.h"

enum class AdWatchResult
{
    Success,    // seen to its end
    Fail,       // none could be shown
    Closed
};

// A film about another game of the same house. A service may want such; the island has none so far.
struct InHouseAdInfo
{
    std::string AppName;
    std::string MovieUrl;
    std::string InstallId;
};

// Stands between the game and the service of films. Of all that the service tells, three things are a result.
class MyAdMediation : public Singleton<MyAdMediation>
{
public:
    void Init();

    bool IsRewardVideoAdLoaded() const { return RewardedAdService::Current().isAvailable(); }

    // Whoever asked last hears every result.
    void ShowRewardedVideo(std::function<void(AdWatchResult)> callback);

protected:
    void OnPause(bool isPaused) override;

private:
    Task _giveUp();
    void HandleEvent(RewardedAdService::Event event, const std::string& details);
    void Report(AdWatchResult result);

    bool _isReady = false;
    std::function<void(AdWatchResult)> _callbackRewardVideo;
    TaskHandle _patience;
};
