#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/tables/AnimalTable.h"

// A tile for one kind of animal. It shows the animal's level, how many there are on the island, and the pieces collected towards the next
// level or, if the animal is locked, towards unlocking it.
class NormalAnimalListItem : public Component
{
public:
    Ref<Box> tile;
    Ref<Sprite> animalSprite;
    Ref<Label> nameLabel, levelLabel, countLabel, spawnCountLabel;
    Ref<ProgressBar> bar;
    Ref<Object> sky, levelPivot, spawnCountPivot, noticeObj;

    void Init(const AnimalInfo& info);

    void OnButtonClick();

private:
    AnimalInfo _info;
};
