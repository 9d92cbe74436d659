#include "game/tables/SubscriptionShopTable.h"

#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/tables/Bundle.h"

namespace
{
void Give(const SubscriptionShopInfo& info, std::string_view source)
{
    for (const RewardInfo& reward : info.RewardInfoList)
        Bundle::GiveOne(reward, source);
}
}

void SubscriptionShopTable::GetSubscriptionRewards(const std::string& id) const
{
    Give(GetSubscriptionShopInfo(id), "vo_subs");
}

void SubscriptionShopTable::GetTicketRewards(const std::string& id) const
{
    const std::map<std::string, std::string_view> sources{
        {"AdSkip_Ticket3", "vo_ticket_01"}, {"AdSkip_Ticket7", "vo_ticket_02"}, {"AdSkip_Ticket30", "vo_pack_19"}};
    const auto source = sources.find(id);
    Give(GetSubscriptionShopInfo(id), source == sources.end() ? "" : source->second);
}

void SubscriptionShopTable::GetCashTicketRewards(const std::string& id) const
{
    const SubscriptionShopInfo& info = GetSubscriptionShopInfo(id);
    Ticks& end = GameData::instance->SaveUserInfo.EndCashTicketTime;
    const Ticks start = std::max(end, MyDeviceTime::DateTimeNow());    // a running one goes on
    Give(info, "vo_pack_daily");
    end = start + info.DurationTime * TicksPerHour;
}
