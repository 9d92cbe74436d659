#include "game/shop/BlackFridaySale.h"

#include "game/backend/GameMaster.h"

bool BlackFridaySale::IsNow()
{
    return GameMaster::instance->DaysOf(LaunchingEvents::BlackFriday).IsNow();
}

Ticks BlackFridaySale::End()
{
    return GameMaster::instance->DaysOf(LaunchingEvents::BlackFriday).end;
}

std::string BlackFridaySale::Days()
{
    return GameMaster::instance->DaysOf(LaunchingEvents::BlackFriday).ToString();
}
