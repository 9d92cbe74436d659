#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// Each step of the season pass has a free reward for every player, and a second reward for those who have paid for the pass.
ENUM(PassType, None, Free, Premium)

// A reward of the season pass.
struct PremiumPassInfo
{
    std::string PremiumPassId;
    ::PassType PassType{};
    std::string Season;           // id of the season's constellation, such as "Aqr"
    int Step = 0;                 // 1 for the first step
    int MissionClearCount = 0;    // number of missions that the player has to complete in the season to get the reward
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
