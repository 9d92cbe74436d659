#pragma once

#include "engine/base/Fields.h"

// Today's horoscope for one sign of the zodiac, in one language.
struct HoroscopeData
{
    std::string personal_life, profession, health, travel, luck, emotions;

    FIELDS(personal_life, profession, health, travel, luck, emotions)
};

// The horoscope in one or more languages, as the server sends it.
struct GetDailyHoroscopeResData
{
    std::vector<HoroscopeData> HoroscopeList;

    FIELDS(HoroscopeList)
};
