#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Costumes
struct CostumeConstants : Constants<CostumeConstants>
{
    int UnlockEquipCount = 0, InitEquipLvUpValue = 0, IncEquipLvUpValue = 0, MaxEquipLvUp = 0;    // pieces
    int GradeUpEquipLvUp = 0;                                                                     // levels of a grade
    int CollectionRewardCashGet = 0;                                                              // gems for an entry of the book

    FIELDS(UnlockEquipCount, InitEquipLvUpValue, IncEquipLvUpValue, MaxEquipLvUp, GradeUpEquipLvUp, CollectionRewardCashGet)
};
