#include "engine/device/Analytics.h"

#include "engine/base/PerRun.h"

Analytics& Analytics::Current()
{
    static PerRun<Analytics> current;
    return *current;
}

void Analytics::Log(Event event)
{
    events.push_back(std::move(event));
    if (events.size() > Kept)
        events.pop_front();
}
