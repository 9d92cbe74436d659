#include "game/shop/GreatTidying.h"

#include "engine/text/Texts.h"
#include "game/core/MyDeviceTime.h"
#include "game/startup/GameMaster.h"

bool GreatTidying::IsNow()
{
    const GameMaster::EventWindow days = GameMaster::instance->BackFridayEvent();
    const Ticks now = MyDeviceTime::DateTimeNow();
    return days.isEnabled && days.start <= now && now < days.end;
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
