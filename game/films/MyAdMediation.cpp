#include "game/films/MyAdMediation.h"

#include "engine/base/Settings.h"
#include "game/core/PPManager.h"

void MyAdMediation::Init()
{
    if (std::exchange(_isReady, true))
        return;
    FilmService& service = FilmService::Current();
    service.listener = [this](FilmService::Event event, const std::string& details)
    { World::Post([this, event, details] { Hear(event, details); }); };
    MyDebug::Log("> MyAdMediation: " + service.version);
    service.applicationKey = Settings::Get("films.key");
    service.metaData["child_directed"] = "false";
    if (PPManager::IsAgreeGDPR())
        service.metaData["under_age_of_consent"] = "true";
}

void MyAdMediation::ShowRewardedVideo(std::function<void(AdWatchResult)> callback)
{
    _callbackRewardVideo = std::move(callback);
    if (!IsRewardVideoAdLoaded())
        return Tell(AdWatchResult::Fail);
    _patience.Kill();
    _patience = Outlive(_giveUp());
    FilmService::Current().show("DefaultRewardedVideo");
}

// A film that covers the game stops its time. If the garden goes on for so long, none has come.
Task MyAdMediation::_giveUp()
{
    co_await Seconds(10);
    Hear(FilmService::Event::ShowFailed, "no answer");
}

void MyAdMediation::Hear(FilmService::Event event, const std::string& details)
{
    using enum FilmService::Event;
    MyDebug::Log(Format("> MyAdMediation: {0} {1}", EnumName(event), details));
    if (event != AvailabilityChanged)
        _patience.Kill();
    if (event == Rewarded)
        Tell(AdWatchResult::Success);
    else if (event == Closed)
        Tell(AdWatchResult::Closed);
    else if (event == ShowFailed)
        Tell(AdWatchResult::Fail);
}

void MyAdMediation::Tell(AdWatchResult result)
{
    auto callback = std::exchange(_callbackRewardVideo, {});
    if (!callback)
        return;
    callback(result);
    if (!_callbackRewardVideo)    // else it has asked for another film
        _callbackRewardVideo = std::move(callback);
}

void MyAdMediation::OnPause(bool isPaused)
{
    MyDebug::LogWarning(Format("> MyAdMediation: {0}", isPaused ? "paused" : "resumed"));
    FilmService::Current().isPaused = isPaused;
}
