#pragma once

#include "engine/base/Clock.h"

// Days as the player's language writes them: "20 Jan – 18 Feb".
class DateText
{
public:
    static std::string Day(Ticks moment);
    static std::string Days(Ticks start, Ticks end);      // of a window that ends with the last moment before `end`
    static std::string Days(std::string_view columns);    // as tables have them: "1.20 ~ 2.18"
    static std::string Moment(Ticks moment);              // "24 Dec, 20:05"
};
