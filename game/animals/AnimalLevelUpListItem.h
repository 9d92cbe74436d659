#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "game/tables/AnimalTable.h"

// What a level of an animal adds for the garden, and whether one more may live here from then on.
class AnimalLevelUpListItem : public Component
{
public:
    Ref<Box> bgSprite;
    Ref<Label> levelLabel, descLabel, rewardLabel;
    Ref<Object> maxCountUpObj, checkObj;

    void Init(const AnimalInfo& info, int level);
};
