#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/tables/HumanSkillTable.h"

// The talent of one of the folk in the quick menu: ready, running or at rest. Held down it tells about itself.
class HumanSkillButton : public Component
{
public:
    Ref<Box> frameSprite;
    Ref<Sprite> humanSprite, bgSprite, setSprite;
    Ref<ProgressBar> bar;
    Ref<Label> remainTimeLabel;    // or their name, while it is ready

    void Init(const std::string& humanId);
    void UpdateUI();

    bool IsUse() const;    // it can be used now

    const HumanSkillInfo& SkillInfo() const { return _info; }

    void OnHumanSkillButtonClick();
    void OnSkillInfoButtonClick();

private:
    std::string _humanId;
    HumanSkillInfo _info;    // what runs or rests may be another than the one that they would use now
};
