#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/tables/HumanSkillTable.h"

// What somebody can do best, in a few words: a box of the style "skill".
class SkillCard : public Component
{
public:
    Ref<Sprite> skillSprite;
    Ref<Label> skillNameLabel, skillDescLabel, skillTimeLabel;

    void Init(const HumanSkillInfo& info);
};
