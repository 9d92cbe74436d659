#pragma once

#include "game/tables/AnimalTable.h"
#include "game/ui/LevelRow.h"

// What a level of an animal adds for the garden, and whether one more may live here from then on.
class AnimalLevelUpListItem : public LevelRow
{
public:
    Ref<Label> rewardLabel;
    Ref<Object> maxCountUpObj;

    void Init(const AnimalInfo& info, int level);
};
