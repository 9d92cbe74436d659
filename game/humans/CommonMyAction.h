#pragma once

#include "game/humans/MyActionBase.h"
#include "game/humans/MyHumanActionPoint.h"

// Goes to a place and does what there is to do there, with a line that fits.
class CommonMyAction : public MyActionBase
{
public:
    CommonMyAction(MyHumanController& human, Ref<MyHumanActionPoint> point) : MyActionBase(human), _point(point) {}

    Task CoPlay() override;
    void Exit() override;

protected:
    Task GoThere();    // and takes the tool that is needed

    Ref<MyHumanActionPoint> _point;
};

// Shows the trade once: what somebody begins with.
class DefaultMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;
};
