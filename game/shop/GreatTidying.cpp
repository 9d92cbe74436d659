#include "game/shop/GreatTidying.h"

#include "game/backend/GameMaster.h"

bool GreatTidying::IsNow()
{
    return GameMaster::instance->DaysOf(LaunchingEvents::BlackFriday).IsNow();
}

Ticks GreatTidying::End()
{
    return GameMaster::instance->DaysOf(LaunchingEvents::BlackFriday).end;
}

std::string GreatTidying::Days()
{
    return GameMaster::instance->DaysOf(LaunchingEvents::BlackFriday).ToString();
}
