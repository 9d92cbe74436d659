#include "game/humans/TourMyAction.h"

#include "engine/base/Clock.h"
#include "engine/paths/Paths.h"
#include "game/humans/MyHumanController.h"

Task TourMyAction::CoPlay()
{
    const double end = Clock::Time() + _point->duration;
    _human.SetTool("None");
    _human.SetMotion(MyHumanMotion::Idle);
    while (Clock::Time() < end)
    {
        const Ref<Object> marker(_point->NextMarker());
        co_await _human.CoMoveTo(marker->Position());
        co_await _human.CoSettle(marker->Position(), marker->Rotation());
        _human.SetTalk(_point->talkList);
        co_await Work();
        _human.SetMotion(MyHumanMotion::Idle);
    }
}

Task TourMyAction::Work()
{
    co_await _human.CoPerform(_point->currentMotion, 1);
    _human.ClearTalk();
}

Task Area9MonitoringMyAction::Work()
{
    _human.SetMotion(_point->currentMotion);
    co_await Seconds(2);
}

// If the character is far from home, they first return at normal speed. Then they walk slowly from marker to marker, reading a book. They
// don't speak on the way to the first one.
Task Area3WalkingMyAction::CoPlay()
{
    constexpr float farFromHome = 8;
    _human.SetTool("None");
    _human.SetMotion(MyHumanMotion::Idle);
    const Vector3 home = _point->Owner()->Parent()->Position();
    if (glm::distance(_human.Owner()->Position(), home) > farFromHome)
        co_await _human.CoMoveTo(_point->NextMarker()->Position());

    const double end = Clock::Time() + _point->duration;
    _human.SetPlaySpeedMode(MoveMode::Walk);
    _human.SetMotion(_point->currentMotion);
    co_await _human.CoMoveTo(_point->NextMarker()->Position());
    while (Clock::Time() < end)
    {
        _human.SetTalk(_point->talkList);
        co_await _human.CoMoveTo(_point->NextMarker()->Position());
    }
}

void Area3WalkingMyAction::Exit()
{
    _human.SetPlaySpeedMode(MoveMode::Normal);
    CommonMyAction::Exit();
}

Task Area8ChairSitMyAction::CoPlay()
{
    const Object& chair = *_point->Owner();
    _human.SetTool("None");
    _human.SetMotion(MyHumanMotion::Idle);
    co_await _human.CoMoveTo(chair.Position());
    co_await _human.CoJump();
    _human.Owner()->SetPosition(chair.Position());
    _human.Owner()->SetRotation(chair.Rotation());
    _human.SetMotion(_point->currentMotion);
    RockChair(true);
    _human.SetTalk(_point->talkList);
    co_await Seconds(_point->duration);
    _human.ClearTalk();
    co_await _human.CoJump();
}

void Area8ChairSitMyAction::Exit()
{
    RockChair(false);
    _human.Owner()->SetPosition(Paths::Nearest(_human.Owner()->Position()));    // back to the ground, because the seat is higher
    CommonMyAction::Exit();
}

void Area8ChairSitMyAction::RockChair(bool isRocking)
{
    if (const Object* chair = _point->Owner()->Parent()->Child("Step0/RockingChair"))
        chair->GetComponent<Animator>()->Play(isRocking ? "Rock" : "Idle", 0.3f);
}
