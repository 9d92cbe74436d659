#pragma once

#include "game/humans/CommonSkillMyAction.h"

// The tailor gets a mannequin to work at.
class TailorSkillMyAction : public CommonSkillMyAction
{
public:
    using CommonSkillMyAction::CommonSkillMyAction;

protected:
    Task Show() override;
};

// The deputy calls the train, and the player rides along.
class TrainSkillMyAction : public CommonSkillMyAction
{
public:
    using CommonSkillMyAction::CommonSkillMyAction;

protected:
    Task Show() override;
};
