#pragma once

#include "game/backend/LaunchingConfig.h"

// The yearly event calendar, for playing without a server. WriteTo() sets the current or next period of each event. Almost every week has
// an event, and there are never more than two at once.
//
// The setting "offline.events" lists events that run regardless of the date:
//
//     offline.events = snowflake, winterattend
class EventCalendar
{
public:
    static void WriteTo(LaunchingConfig& config);
};
