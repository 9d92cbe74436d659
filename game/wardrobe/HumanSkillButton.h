#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/tables/HumanSkillTable.h"

// The quick menu's button for a character's skill, which is ready, running or cooling down. Holding the button opens a description of the
// skill.
class HumanSkillButton : public Component
{
public:
    Ref<Box> frameSprite;
    Ref<Sprite> humanSprite, bgSprite, setSprite;
    Ref<ProgressBar> bar;
    Ref<Label> remainTimeLabel;    // the remaining time, or the character's name if the skill is ready

    void Init(const std::string& humanId);
    void UpdateUI();

    bool IsUse() const;    // whether the skill is ready

    const HumanSkillInfo& SkillInfo() const { return _info; }

    void OnHumanSkillButtonClick();
    void OnSkillInfoButtonClick();

private:
    std::string _humanId;
    HumanSkillInfo _info;    // the skill that is running or cooling down, otherwise the one that the character can use now
};
