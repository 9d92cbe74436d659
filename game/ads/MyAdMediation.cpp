#include "game/ads/MyAdMediation.h"

#include "engine/base/Settings.h"
#include "game/core/PPManager.h"

void MyAdMediation::Init()
{
    if (std::exchange(_isReady, true))
        return;
    RewardedAdService& service = RewardedAdService::Current();
    service.listener = [this](RewardedAdService::Event event, const std::string& details)
    { World::Post([this, event, details] { HandleEvent(event, details); }); };
    MyDebug::Log("> MyAdMediation: the ad service is " + service.version);
    service.applicationKey = Settings::Get("films.key");
    service.metaData["child_directed"] = "false";
    if (PPManager::IsAgreeGDPR())
        service.metaData["under_age_of_consent"] = "true";
}

void MyAdMediation::ShowRewardedVideo(std::function<void(AdWatchResult)> callback)
{
    _callbackRewardVideo = std::move(callback);
    if (!IsRewardVideoAdLoaded())
        return Report(AdWatchResult::Fail);
    _timeout.Kill();
    _timeout = Outlive(_failAfterTimeout());
    RewardedAdService::Current().show("DefaultRewardedVideo");
}

// Reports a failure if the service has sent no event after 10 seconds. Game time stands still while a real ad covers the game, so the 10
// seconds only run out if no ad has appeared.
Task MyAdMediation::_failAfterTimeout()
{
    co_await Seconds(10);
    HandleEvent(RewardedAdService::Event::ShowFailed, "because the service has sent no event within 10 seconds");
}

void MyAdMediation::HandleEvent(RewardedAdService::Event event, const std::string& details)
{
    using enum RewardedAdService::Event;
    MyDebug::Log(Format("> MyAdMediation: {0} {1}", EnumName(event), details));
    if (event != AvailabilityChanged)
        _timeout.Kill();
    if (event == Rewarded)
        Report(AdWatchResult::Success);
    else if (event == Closed)
        Report(AdWatchResult::Closed);
    else if (event == ShowFailed)
        Report(AdWatchResult::Fail);
}

void MyAdMediation::Report(AdWatchResult result)
{
    auto callback = std::exchange(_callbackRewardVideo, {});
    if (!callback)
        return;
    callback(result);
    // Keep the callback, because the ad may send further events. If the callback has just started another ad, keep that ad's callback
    // instead.
    if (!_callbackRewardVideo)
        _callbackRewardVideo = std::move(callback);
}

void MyAdMediation::OnPause(bool isPaused)
{
    MyDebug::LogWarning(Format("> MyAdMediation: {0}", isPaused ? "paused" : "resumed"));
    RewardedAdService::Current().isPaused = isPaused;
}
