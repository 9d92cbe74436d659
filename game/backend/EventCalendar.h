#pragma once

#include "game/backend/LaunchingConfig.h"

// The island's year, for a game that has no server to ask: which festival is on, or comes next. Hardly a week passes without one, and never
// are there more than two at a time.
//
// The setting "offline.events" opens those that it names, whatever the date:
//
//     offline.events = snowflake, winterattend
class EventCalendar
{
public:
    static void WriteTo(LaunchingConfig& config);
};
