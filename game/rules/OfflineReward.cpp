#include "game/rules/OfflineReward.h"

#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/rules/HomeBuffs.h"
#include "game/rules/Income.h"
#include "game/tables/CommonTable.h"

namespace
{
double Bonus()
{
    return (1 + CommonTable::Instance()->OfflineRewardValuePer * 0.01) * HomeBuffs::GetOfflineRewardBuffValue();
}
}

int OfflineReward::GetMaxTime()
{
    const CommonTable& common = *CommonTable::Instance();
    const bool hasTicket = MyDeviceTime::DateTimeNow() < GameData::instance->SaveUserInfo.EndCashTicketTime;
    const int minutes = common.InitOfflineRewardTime + static_cast<int>(HomeBuffs::GetMaxOfflineRewardTimeBuffValue()) +
                        (hasTicket ? common.CashTicketMaxOfflineRewardTime : 0);
    return std::min<int>(minutes, common.MaxOfflineRewardTime);
}

double OfflineReward::GetPaidTime(double awaySeconds)
{
    const bool isCapped = std::floor(awaySeconds / 60) > GetMaxTime();
    return isCapped ? 60 * GetMaxTime() : std::floor(awaySeconds);
}

double OfflineReward::GetHeartValue(double paidSeconds)
{
    return Income::GetAllHeartValue() * paidSeconds * Bonus();
}

double OfflineReward::GetStarValue(double paidSeconds)
{
    return Income::GetAllStarValue() * paidSeconds * Bonus();
}

double OfflineReward::GetAdFactor()
{
    return 1 + CommonTable::Instance()->AdOfflineRewardValuePer * 0.01;
}
