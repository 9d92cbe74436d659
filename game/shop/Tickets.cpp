#include "game/shop/Tickets.h"

#include "game/backend/MyNetManager.h"
#include "game/core/GameData.h"
#include "game/shop/SubscriptionSales.h"

namespace
{
std::pair<int, Ticks> Owned()
{
    return {Save().IAPAdSkip, Save().EndCashTicketTime};
}
}

Task Tickets::Check(std::function<void(std::vector<RewardInfo>)> onDailyCash)
{
    const std::pair before = Owned();
    const bool wasKnown = SubscriptionSales::IsCashTicket();
    const auto reply = co_await Ask(&IMyServerImpl::GetSubscriptionShopItemInfo);
    const bool isOutdated = Owned() != before;    // the player has bought or used a ticket during the request
    if (reply.ErrorCode != NetErrorCode::Success || isOutdated)
        co_return;

    Save().EndCashTicketTime = 0;
    for (const SubscriptionShopItem& item : reply.Result.ItemList)
        if (item.SubscriptionType == SubscriptionType::Ticket)
            Save().IAPAdSkip = item.Amount;
        else if (item.SubscriptionType == SubscriptionType::CashTicket)
            Save().EndCashTicketTime = item.ExpiredTime.ticks;
    if (!wasKnown && SubscriptionSales::IsCashTicket())
        onDailyCash(SubscriptionSales::GetDailyCash());
}
