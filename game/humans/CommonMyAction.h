#pragma once

#include "game/humans/MyActionBase.h"
#include "game/humans/MyHumanActionPoint.h"

// The usual action: the character goes to an action point, plays the point's animation for `duration` seconds, and may say one of the
// point's lines.
class CommonMyAction : public MyActionBase
{
public:
    CommonMyAction(MyHumanController& human, Ref<MyHumanActionPoint> point) : MyActionBase(human), _point(point) {}

    Task CoPlay() override;
    void Exit() override;

protected:
    Task GoThere();    // sends the character to the action point and gives them the tool to hold there

    Ref<MyHumanActionPoint> _point;
};

// Plays the action point's animation only once. Used for characters who have just moved in, to show their usual work.
class DefaultMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;
};
