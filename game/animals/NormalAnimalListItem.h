#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/tables/AnimalTable.h"

// One kind of animal in the list: how well the player knows it and how many are there, or how many pieces it still takes.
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
