#pragma once

#include "game/core/SaveUserInfo.h"

// Small questions about the season's pass.
class SeasonRules
{
public:
    // The record, with what it notes about this season: a new one begins with nothing, whoever asks first.
    static SaveUserInfo& Record();

    static std::string GetSeasonDate(std::string_view season);    // "Aqr" lasts "1.20 ~ 2.18"

    // The season's missions lead to rewards at certain counts.
    static int GetSeasonStep(int count);
    static int GetSeasonMissionClearCount(int count);    // the next one that this count heads for
    static bool IsMissionClearCount(int count);
};
