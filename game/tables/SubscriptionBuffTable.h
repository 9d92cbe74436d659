#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// What a subscription adds while it runs. The id is that of its good.
struct SubscriptionBuffInfo
{
    std::string SubscriptionBuffId;
    Slots<BuffInfo, 8> BuffInfoList;    // some of them None

    FIELDS(SubscriptionBuffId, BuffInfoList)
};

class SubscriptionBuffTable : public Table<SubscriptionBuffTable, SubscriptionBuffInfo>
{
public:
    SubscriptionBuffTable() : Table("res_data_1031.txt") {}

    const SubscriptionBuffInfo& GetSubscriptionShopInfo(const std::string& id) const { return Find(id); }
};
