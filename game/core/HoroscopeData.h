#pragma once

#include "engine/base/Fields.h"

// What the stars say to a sign today, as the server tells it and the device keeps it.
struct HoroscopeData
{
    std::string personal_life, profession, health, travel, luck, emotions;

    FIELDS(personal_life, profession, health, travel, luck, emotions)
};

struct GetDailyHoroscopeResData
{
    std::vector<HoroscopeData> HoroscopeList;

    FIELDS(HoroscopeList)
};
