#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

struct CostumeConstants : Constants<CostumeConstants>
{
    // It takes UnlockEquipCount pieces to unlock a costume item. Level 2 takes InitEquipLvUpValue pieces, and each further level takes
    // IncEquipLvUpValue more than the one before. MaxEquipLvUp is the maximum level.
    int UnlockEquipCount = 0, InitEquipLvUpValue = 0, IncEquipLvUpValue = 0, MaxEquipLvUp = 0;
    int GradeUpEquipLvUp = 0;           // an item's icon gets a new background colour each time the item gains this many levels
    int CollectionRewardCashGet = 0;    // gems that the player can collect for each unlocked item in the costume book (PopupBook)

    FIELDS(UnlockEquipCount, InitEquipLvUpValue, IncEquipLvUpValue, MaxEquipLvUp, GradeUpEquipLvUp, CollectionRewardCashGet)
};
