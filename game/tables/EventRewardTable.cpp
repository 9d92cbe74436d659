#include "game/tables/EventRewardTable.h"

#include "engine/base/Random.h"

EventRewardInfo EventRewardTable::GetRandomEventRewardInfo() const
{
    return Rows().empty() ? EventRewardInfo() : Rows()[Random::Range(0, static_cast<int>(Rows().size()))];
}
