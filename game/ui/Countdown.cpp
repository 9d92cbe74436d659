#include "game/ui/Countdown.h"

#include "game/core/MyUtils.h"

LAYOUT(Countdown, showsDays, onEnd);

void Countdown::CountTo(Ticks end)
{
    _end = end;
    Show(end - MyDeviceTime::DateTimeNow());
}

void Countdown::OnUpdate()
{
    if (_end == 0)
        return;
    const Ticks left = _end - MyDeviceTime::CachedDateTimeNow();
    Show(left);
    if (left > 0)
        return;
    _end = 0;
    onEnd();
}

void Countdown::Show(Ticks left)
{
    SetText(TextOf(left, showsDays));
}

std::string Countdown::TextOf(Ticks left, bool showsDays)
{
    return showsDays && left >= TicksPerDay ? Text("UICommon/Time_Day", left / TicksPerDay)
                                            : MyUtils::TimeSpanToFormat(std::max<Ticks>(left, 0));
}
