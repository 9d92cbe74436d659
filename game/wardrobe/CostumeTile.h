#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/tables/HumanEquipTable.h"

// A piece of a costume among others: its grade, its level and how many pieces it has towards the next, or its shadow. A box of the style "costume".
class CostumeTile : public Component
{
public:
    Ref<Box> bgSprite;
    Ref<Sprite> equipSprite, useHumanSprite;    // and who wears it
    Ref<Label> levelLabel, countLabel;
    Ref<ProgressBar> bar;
    Ref<Object> levelPivot, noticeObj;

    void Init(const HumanEquipTableInfo& info);

    const std::string& EquipId() const { return _info.HumanEquipId; }

protected:
    HumanEquipTableInfo _info;
};
