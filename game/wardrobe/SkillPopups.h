#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/Popup.h"
#include "game/wardrobe/SkillCard.h"

// Tells what one talent does.
class PopupSkillInfo : public Popup
{
public:
    Ref<Label> humanNameLabel;
    Ref<SkillCard> skillCard;

    void Init(const HumanSkillInfo& info);
};

// What talents are, with one sentence
class PopupSkillHelp : public Popup
{
};

// Talents that bring something: it is the player's first, then it is shown.
class SkillGifts
{
public:
    static void Give(const std::vector<RewardInfo>& gifts);
};
