#include "game/films/MyAdsManager.h"

#include "game/backend/MyNetManager.h"
#include "game/core/GameData.h"
#include "game/rules/Purse.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"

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
    return true;
}

void MyAdsManager::ShowRewardedVideo(std::function<void(AdWatchResult)> callback)
{
    callback(AdWatchResult::Success);
    callback(AdWatchResult::Closed);
}

bool MyAdsManager::IsAdShowing()
{
    return false;
}

bool FilmOffer::HasTicket()
{
    return GameData::instance->TotalAdTicket() > 0;
}

void FilmOffer::Take(std::function<void()> onEarned)
{
    if (HasTicket())
        Outlive(TakeTicket(std::move(onEarned)));
    else if (!MyAdsManager::IsReadyRewardedVideo())
        MessageTicker::ShowMessageTicker(Text("NoticeTicker/CheckNetwork"));
    else
        MyAdsManager::ShowRewardedVideo(
            [onEarned = std::move(onEarned)](AdWatchResult result)
            {
                if (result == AdWatchResult::Success)
                    onEarned();
            });
}
