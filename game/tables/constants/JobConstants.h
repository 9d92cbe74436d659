#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// The characters' jobs, in which they gather materials.
struct JobConstants : Constants<JobConstants>
{
    // A character's job is unlocked when the character reaches level JobOpenLv. The job gains MaterialGetPerJobExp experience points for
    // each material that the player collects.
    int JobOpenLv = 0, MaterialGetPerJobExp = 0;

    // Gathering a material takes InitMaterialGetTime seconds. InitUniqueGetRate is the chance that the material is rare, and
    // InitMaterialGet2x is the chance of a bonus material, which takes no extra time; both are in percent. Job buffs improve all three.
    int InitMaterialGetTime = 0, InitUniqueGetRate = 0, InitMaterialGet2x = 0;

    // A character has InitMaterialSlot slots for gathered materials, and the player can buy up to MaterialSlotMaxCount more. The first of
    // these costs InitMaterialSlotOpenCash gems, and each further one IncMaterialSlotOpenCash more than the one before.
    int InitMaterialSlot = 0, MaterialSlotMaxCount = 0;
    int InitMaterialSlotOpenCash = 0, IncMaterialSlotOpenCash = 0;

    // Chance of each MaterialType in percent, starting with None. The numbers must add up to at least 101, because the game rolls one of
    // the 101 numbers from 0 to 100.
    std::vector<int> MaterialTypeRate;

    // What the player gets for a material of type Heart or Star and of grade 1 to 5, as a percentage of one second's income.
    int MaterialHeartGet1 = 0, MaterialHeartGet2 = 0, MaterialHeartGet3 = 0, MaterialHeartGet4 = 0, MaterialHeartGet5 = 0;
    int MaterialStarGet1 = 0, MaterialStarGet2 = 0, MaterialStarGet3 = 0, MaterialStarGet4 = 0, MaterialStarGet5 = 0;

    // Return the constant above that belongs to the given grade, or 0 if the grade is unknown.
    double MaterialGradeToHeartValue(int materialGrade) const;
    double MaterialGradeToStarValue(int materialGrade) const;

    FIELDS(JobOpenLv, MaterialGetPerJobExp, InitMaterialGetTime, InitUniqueGetRate, InitMaterialGet2x, InitMaterialSlot,
           MaterialSlotMaxCount, InitMaterialSlotOpenCash, IncMaterialSlotOpenCash, MaterialTypeRate, MaterialHeartGet1, MaterialHeartGet2,
           MaterialHeartGet3, MaterialHeartGet4, MaterialHeartGet5, MaterialStarGet1, MaterialStarGet2, MaterialStarGet3, MaterialStarGet4,
           MaterialStarGet5)
};
