#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

ENUM(PassType, None, Free, Premium)

// A step of a season's pass.
struct PremiumPassInfo
{
    std::string PremiumPassId;
    ::PassType PassType{};
    std::string Season;    // "Aqr"
    int Step = 0;
    int MissionClearCount = 0;    // missions that it needs
    ::RewardInfo RewardInfo;

    FIELDS(PremiumPassId, PassType, Season, Step, MissionClearCount, RewardInfo)
};

class PremiumPassTable : public Table<PremiumPassTable, PremiumPassInfo>
{
public:
    PremiumPassTable() : Table("res_data_1027.txt") {}

    const std::vector<PremiumPassInfo>& PremuimPassTableList() const { return Rows(); }

    const PremiumPassInfo& GetPremiumPassInfo(const std::string& id) const { return Find(id); }

    std::vector<PremiumPassInfo> GetPremiumPassInfoList(PassType passType, const std::string& season) const
    {
        return Where([&](const PremiumPassInfo& info) { return info.PassType == passType && info.Season == season; });
    }
};
