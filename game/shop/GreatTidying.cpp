#include "game/shop/GreatTidying.h"

#include "game/backend/GameMaster.h"

bool GreatTidying::IsNow()
{
    return GameMaster::instance->BackFridayEvent().IsNow();
}

Ticks GreatTidying::End()
{
    return GameMaster::instance->BackFridayEvent().end;
}

std::string GreatTidying::Days()
{
    return GameMaster::instance->BackFridayEvent().ToString();
}
