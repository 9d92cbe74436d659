#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/tables/HumanSkillTable.h"

// A short description of a skill: its effects, duration and cooldown. In layouts, the style "skill" contains the card's picture and labels:
//
//     <Box id="skillCard" class="SkillCard" style="skill"/>
class SkillCard : public Component
{
public:
    Ref<Sprite> skillSprite;
    Ref<Label> skillNameLabel, skillDescLabel, skillTimeLabel;

    void Init(const HumanSkillInfo& info);
};
