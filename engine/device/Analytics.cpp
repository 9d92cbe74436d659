#include "engine/device/Analytics.h"

#include "engine/base/ResetOnRestart.h"

Analytics& Analytics::Current()
{
    static ResetOnRestart<Analytics> current;
    return *current;
}

void Analytics::Log(Event event)
{
    events.push_back(std::move(event));
    if (events.size() > MaxEvents)
        events.pop_front();
}
