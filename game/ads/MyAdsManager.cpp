#include "game/ads/MyAdsManager.h"

#include "engine/device/Device.h"
#include "game/ads/FilmPlayer.h"
#include "game/backend/MyNetManager.h"
#include "game/core/GameData.h"
#include "game/rules/Wallet.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/SoundManager.h"

namespace
{
// Uses an ad-skip ticket. The server keeps its own count of the tickets, so it has to confirm that the player has one.
Task TakeTicket(std::function<void()> onEarned)
{
    PopupManager::instance->ShowLoading();
    const auto reply = co_await Ask(&IMyServerImpl::UseAdSkipTicket, GameData::instance->TotalAdTicket());
    PopupManager::instance->HideLoading();
    if (reply.ErrorCode != NetErrorCode::Success || reply.Result.Status != ResultStatus::Success || !RewardedAd::HasTicket())
    {
        MessageTicker::ShowMessageTicker(Text("NoticeTicker/CheckNetwork"));
        co_return;
    }
    Wallet::DecreaseAdSkip();
    onEarned();
}
}

void MyAdsManager::Init()
{
    FilmPlayer::Register();
    MyAdMediation::Instance()->Init();
}

bool MyAdsManager::IsReadyRewardedVideo()
{
    return MyAdMediation::Instance()->IsRewardVideoAdLoaded();
}

void MyAdsManager::ShowRewardedVideo(std::function<void(AdWatchResult)> callback)
{
    if (!IsReadyRewardedVideo())
        return callback(AdWatchResult::Fail);
    SoundManager::instance->IsAdShowing = true;
    SoundManager::instance->PauseBgm();
    MyAdMediation::Instance()->ShowRewardedVideo(
        [callback = std::move(callback)](AdWatchResult result)
        {
            if (result != AdWatchResult::Success)
            {
                SoundManager::instance->IsAdShowing = false;
                SoundManager::instance->ResumeBgm();
            }
            callback(result);
        });
}

bool MyAdsManager::IsAdShowing()
{
    return SoundManager::instance && SoundManager::instance->IsAdShowing;
}

bool RewardedAd::HasTicket()
{
    return GameData::instance->TotalAdTicket() > 0;
}

void RewardedAd::Watch(std::function<void()> onEarned)
{
    if (HasTicket())
        Outlive(TakeTicket(std::move(onEarned)));
    else if (!Device::Current().hasNetwork)
        MessageTicker::ShowMessageTickerWithLocalization("UICommon/LBL_NotConnection");
    else
        MyAdsManager::ShowRewardedVideo(
            [onEarned = std::move(onEarned),
             pending = std::set{AdWatchResult::Success, AdWatchResult::Closed}](AdWatchResult result) mutable
            {
                if (result == AdWatchResult::Fail)
                    MessageTicker::ShowMessageTicker(Text("NoticeTicker/CheckNetwork"));
                else if (pending.erase(result) > 0 && pending.empty())    // the ad was watched to the end, and has closed
                    onEarned();
            });
}
