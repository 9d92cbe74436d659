#include "game/shop/GreatTidying.h"

#include "engine/text/Texts.h"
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
    const auto text = [](Ticks ticks)
    {
        const DateTime day = DateTime::FromTicks(ticks);
        return Format("{0}/{1}/{2}", day.Year, day.Month, day.Day);
    };
    const GameMaster::EventWindow days = GameMaster::instance->BackFridayEvent();
    return Format("{0} ~ {1}", text(days.start), text(days.end - 1));
}
