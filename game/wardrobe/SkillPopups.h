#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/Popup.h"
#include "game/wardrobe/SkillCard.h"

// A popup that describes one skill.
class PopupSkillInfo : public Popup
{
public:
    Ref<Label> humanNameLabel;
    Ref<SkillCard> skillCard;

    void Init(const HumanSkillInfo& info);
};

// A popup that explains in one sentence what skills are.
class PopupSkillHelp : public Popup
{
};

// Gives the player the rewards that some skills bring. They are saved before a popup shows them.
class SkillGifts
{
public:
    static void Give(const std::vector<RewardInfo>& gifts);
};
