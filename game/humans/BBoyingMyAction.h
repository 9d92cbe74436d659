#pragma once

#include "game/humans/CommonSkillMyAction.h"

// The dancer's costume: two dances, one after the other.
class BBoyingMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;
};

// The dance goes on until the skill ends.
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
