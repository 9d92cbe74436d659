#pragma once

#include "game/tables/AnimalTable.h"
#include "game/ui/LevelRow.h"

// A row in the level list on an animal's page: the level's buff, and whether the level allows one more animal of this kind.
class AnimalLevelUpListItem : public LevelRow
{
public:
    Ref<Label> rewardLabel;
    Ref<Object> maxCountUpObj;

    void Init(const AnimalInfo& info, int level);
};
