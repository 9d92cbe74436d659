#include "game/tables/EventRewardTable.h"

#include "engine/base/Random.h"
#include "game/tables/ReadTable.h"

READ_TABLE(EventRewardTable, EventRewardInfo);

EventRewardInfo EventRewardTable::GetRandomEventRewardInfo() const
{
    return Rows().empty() ? EventRewardInfo() : Rows()[Random::Range(0, static_cast<int>(Rows().size()))];
}
