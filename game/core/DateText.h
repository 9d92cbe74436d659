#pragma once

#include "engine/base/Clock.h"

// Formats dates in the player's language, such as "20 Jan – 18 Feb".
class DateText
{
public:
    static std::string Day(Ticks moment);
    static std::string Days(Ticks start, Ticks end);    // `end` is exclusive
    static std::string Days(std::string_view cell);     // from a table cell with months and days, such as "1.20 ~ 2.18"
    static std::string Moment(Ticks moment);            // "24 Dec, 20:05"
};
