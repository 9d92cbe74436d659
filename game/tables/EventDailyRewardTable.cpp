#include "game/tables/EventDailyRewardTable.h"

#include "game/core/GameData.h"

void EventDailyRewardTable::GetLimitEventPass() const
{
    GameData::instance->SaveUserInfo.IsLimitEventPass = true;
}
