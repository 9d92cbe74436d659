#include "game/humans/CommonMyAction.h"

#include "game/humans/MyHumanController.h"

Task CommonMyAction::CoPlay()
{
    co_await GoThere();
    _human.SetMotion(_human.MotionAt(*_point));
    _human.SetTalk(_point->talkList);
    co_await Seconds(_point->duration);
}

void CommonMyAction::Exit()
{
    _human.ClearTalk();
}

Task CommonMyAction::GoThere()
{
    _human.SetTool("None");
    _human.SetMotion(MyHumanMotion::Idle);
    co_await _human.CoMoveTo(_point->Owner()->Position());
    co_await _human.CoSettle(_point->Owner()->Position(), _point->Owner()->Rotation());
    _human.SetTool(_point->Tool(_human.OwnTool()));
}

Task DefaultMyAction::CoPlay()
{
    co_await GoThere();
    co_await _human.CoPerform(_human.MotionAt(*_point), 0.9f);
}
