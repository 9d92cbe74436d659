#include "game/rules/AnimalRules.h"

#include "game/core/GameData.h"
#include "game/rules/Growth.h"
#include "game/rules/HomeBuffs.h"
#include "game/tables/CommonTable.h"

double AnimalRules::GetRecallAnimalHeartValue()
{
    const CommonTable& common = *CommonTable::Instance();
    return Grown(common.InitAnimalSpawnValue, common.IncAnimalSpawnValuePer, 1 + GameData::instance->SaveUserInfo.RecallAnimalTotalCount) *
           HomeBuffs::GetAnimalSpawnHeartDecreaseBuffValue();
}
