#pragma once

#include "game/humans/CommonSkillMyAction.h"

// The skill of the tailor's costume: a mannequin appears, and the character works on it.
class TailorSkillMyAction : public CommonSkillMyAction
{
public:
    using CommonSkillMyAction::CommonSkillMyAction;

protected:
    Task Show() override;
};

// The skill of the station master's costume: the character calls a flying train, and the camera follows the train.
class TrainSkillMyAction : public CommonSkillMyAction
{
public:
    using CommonSkillMyAction::CommonSkillMyAction;

protected:
    Task Show() override;
};
