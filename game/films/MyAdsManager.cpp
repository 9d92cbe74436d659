#include "game/films/MyAdsManager.h"

#include "engine/device/Device.h"
#include "game/backend/MyNetManager.h"
#include "game/core/GameData.h"
#include "game/films/FilmTheatre.h"
#include "game/rules/Purse.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/SoundManager.h"

namespace
{
// The server knows how many tickets there are, too.
Task TakeTicket(std::function<void()> onEarned)
{
    PopupManager::instance->ShowLoading();
    const auto reply = co_await Ask(&IMyServerImpl::UseAdSkipTicket, GameData::instance->TotalAdTicket());
    PopupManager::instance->HideLoading();
    if (reply.ErrorCode != NetErrorCode::Success || reply.Result.Status != ResultStatus::Success || !FilmOffer::HasTicket())
    {
        MessageTicker::ShowMessageTicker(Text("NoticeTicker/CheckNetwork"));
        co_return;
    }
    Purse::DecreaseAdSkip();
    onEarned();
}
}

bool MyAdsManager::IsReadyRewardedVideo()
{
    return PopupManager::instance && !IsAdShowing();
}

void MyAdsManager::ShowRewardedVideo(std::function<void(AdWatchResult)> callback)
{
    if (!IsReadyRewardedVideo())
        return callback(AdWatchResult::Fail);
    SoundManager::instance->IsAdShowing = true;
    SoundManager::instance->PauseBgm();
    PopupManager::instance->ShowPopup<FilmTheatre>(
        FilmTheatre::Choose(),
        [callback = std::move(callback)](AdWatchResult result)
        {
            if (result == AdWatchResult::Closed && SoundManager::instance)    // else the game ends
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

bool FilmOffer::HasTicket()
{
    return GameData::instance->TotalAdTicket() > 0;
}

void FilmOffer::Take(std::function<void()> onEarned)
{
    if (HasTicket())
        Outlive(TakeTicket(std::move(onEarned)));
    else if (!Device::Current().hasNetwork)
        MessageTicker::ShowMessageTickerWithLocalization("UICommon/LBL_NotConnection");
    else if (!MyAdsManager::IsReadyRewardedVideo())
        MessageTicker::ShowMessageTicker(Text("NoticeTicker/CheckNetwork"));
    else
        MyAdsManager::ShowRewardedVideo(
            [onEarned = std::move(onEarned), isSeen = false](AdWatchResult result) mutable
            {
                isSeen = isSeen || result == AdWatchResult::Success;
                if (result == AdWatchResult::Closed && isSeen)    // the garden is in sight again
                    onEarned();
            });
}
