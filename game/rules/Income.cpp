#include "game/rules/Income.h"

#include "game/core/Save.h"
#include "game/rules/BuffRules.h"
#include "game/tables/AreaTable.h"
#include "game/tables/HumanCharTable.h"

namespace
{
double EarnedBy(const GotHumanInfo& human)
{
    return HumanCharTable::Instance()->HeartsPerSecond(human);
}

double EarnedBy(const GotAreaInfo& area)
{
    return AreaTable::Instance()->StarsPerSecond(area);
}

double Sum(const auto& owned, double buff, double time, double (*levelBuff)(int))
{
    double sum = 0;
    for (const auto& one : owned)
        if (const double earned = EarnedBy(one); earned > 0)
            sum += earned * (buff + levelBuff(one.Level)) / time;
    return sum;
}
}

double Income::GetAllHeartValue()
{
    return Sum(Save().GotHumanList, BuffRules::GetHumanBuffValue(), BuffRules::GetHumanTimeBuffValue(), BuffRules::GetHumanSpLevelBuff) *
           BuffRules::heartTimeBuff * BuffRules::subscriptionHeartBuff;
}

double Income::GetAllStarValue()
{
    return Sum(Save().GotAreaList, BuffRules::GetAreaBuffValue(), BuffRules::GetAreaTimeBuffValue(), BuffRules::GetAreaSpLevelBuff) *
           BuffRules::starTimeBuff * BuffRules::subscriptionStarBuff;
}

double Income::GetAllHeartValueOnlyPassive()
{
    return Sum(Save().GotHumanList, BuffRules::GetHumanBufValueOnlyPassive(), BuffRules::GetHumanTimeBuffValueOnlyPassive(),
               BuffRules::GetHumanSpLevelBuff);
}

double Income::GetAllStarValueOnlyPassive()
{
    return Sum(Save().GotAreaList, BuffRules::GetAreaBuffValueOnlyPassive(), BuffRules::GetAreaTimeBuffValueOnlyPassive(),
               BuffRules::GetAreaSpLevelBuff);
}
