#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Gathering
struct JobConstants : Constants<JobConstants>
{
    int JobOpenLv = 0, MaterialGetPerJobExp = 0;
    int InitMaterialGetTime = 0, InitUniqueGetRate = 0, InitMaterialGet2x = 0;    // seconds, and chances in percent
    int InitMaterialSlot = 0, MaterialSlotMaxCount = 0;
    int InitMaterialSlotOpenCash = 0, IncMaterialSlotOpenCash = 0;    // gems for more places
    std::vector<int> MaterialTypeRate;                                // by MaterialType

    // By the material's grade, in percent of a second's income
    int MaterialHeartGet1 = 0, MaterialHeartGet2 = 0, MaterialHeartGet3 = 0, MaterialHeartGet4 = 0, MaterialHeartGet5 = 0;
    int MaterialStarGet1 = 0, MaterialStarGet2 = 0, MaterialStarGet3 = 0, MaterialStarGet4 = 0, MaterialStarGet5 = 0;

    double MaterialGradeToHeartValue(int materialGrade) const;
    double MaterialGradeToStarValue(int materialGrade) const;

    FIELDS(JobOpenLv, MaterialGetPerJobExp, InitMaterialGetTime, InitUniqueGetRate, InitMaterialGet2x, InitMaterialSlot,
           MaterialSlotMaxCount, InitMaterialSlotOpenCash, IncMaterialSlotOpenCash, MaterialTypeRate, MaterialHeartGet1, MaterialHeartGet2,
           MaterialHeartGet3, MaterialHeartGet4, MaterialHeartGet5, MaterialStarGet1, MaterialStarGet2, MaterialStarGet3, MaterialStarGet4,
           MaterialStarGet5)
};
