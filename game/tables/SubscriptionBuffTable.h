#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// The buffs that the shop lists for a subscription. They must be the same for all subscriptions, because every subscriber gets those of
// "Subscription_Month"; see BuffRules::GetSubscriptionBuff.
struct SubscriptionBuffInfo
{
    std::string SubscriptionBuffId;     // the same as SubscriptionShopId in SubscriptionShopTable
    Slots<BuffInfo, 8> BuffInfoList;    // unused slots have BuffType::None

    FIELDS(SubscriptionBuffId, BuffInfoList)
};

class SubscriptionBuffTable : public Table<SubscriptionBuffTable, SubscriptionBuffInfo>
{
public:
    SubscriptionBuffTable() : Table("res_data_1031.txt") {}

    const SubscriptionBuffInfo& GetSubscriptionShopInfo(const std::string& id) const { return Find(id); }
};
