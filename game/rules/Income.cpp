#include "game/rules/Income.h"

#include "game/core/GameData.h"
#include "game/rules/Growth.h"
#include "game/rules/HomeBuffs.h"
#include "game/tables/AreaTable.h"
#include "game/tables/HumanCharTable.h"

namespace
{
// What an owned row earns in a second at its level, before any buff.
double Earned(double first, double percent, int level, int seconds)
{
    return seconds > 0 ? Grown(first, percent, level) / seconds : 0;
}

double EarnedBy(const GotHumanInfo& human)
{
    const HumanCharInfo& info = HumanCharTable::Instance()->GetHumanCharInfo(human.Id);
    return human.IsOpen ? Earned(info.InitHeartGet, info.IncHeartGet, human.Level, info.GetTime) : 0;
}

double EarnedBy(const GotAreaInfo& area)
{
    const AreaId id = AreaTable::ToEnum(area.Id);
    if (!area.IsOpen || id == AreaId::None)
        return 0;
    const AreaInfo& info = AreaTable::Instance()->GetAreaInfo(id);
    return Earned(info.InitStarGet, info.IncStarGet, area.Level, info.GetTime);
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
    return Sum(Save().GotHumanList, HomeBuffs::GetHumanBuffValue(), HomeBuffs::GetHumanTimeBuffValue(), HomeBuffs::GetHumanSpLevelBuff) *
           HomeBuffs::heartTimeBuff * HomeBuffs::subscriptionHeartBuff;
}

double Income::GetAllStarValue()
{
    return Sum(Save().GotAreaList, HomeBuffs::GetAreaBuffValue(), HomeBuffs::GetAreaTimeBuffValue(), HomeBuffs::GetAreaSpLevelBuff) *
           HomeBuffs::starTimeBuff * HomeBuffs::subscriptionStarBuff;
}

double Income::GetAllHeartValueOnlyPassive()
{
    return Sum(Save().GotHumanList, HomeBuffs::GetHumanBufValueOnlyPassive(), HomeBuffs::GetHumanTimeBuffValueOnlyPassive(),
               HomeBuffs::GetHumanSpLevelBuff);
}

double Income::GetAllStarValueOnlyPassive()
{
    return Sum(Save().GotAreaList, HomeBuffs::GetAreaBuffValueOnlyPassive(), HomeBuffs::GetAreaTimeBuffValueOnlyPassive(),
               HomeBuffs::GetAreaSpLevelBuff);
}
