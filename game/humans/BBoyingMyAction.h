#pragma once

#include "game/humans/CommonSkillMyAction.h"

// The action of a character in the dancer's costume, who alternates between two dances for the action point's `duration`.
class BBoyingMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;
};

// The skill of the dancer's costume. The character dances until the skill ends.
class BBoyingSkillMyAction : public CommonSkillMyAction
{
public:
    using CommonSkillMyAction::CommonSkillMyAction;

    void Exit() override;

protected:
    Task Show() override;

private:
    TaskHandle _dancing;
};
