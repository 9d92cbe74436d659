#pragma once

#include "game/humans/CommonSkillMyAction.h"

// A drive in the kart that is parked in front of an action point. Always call GetOut at the end, even after an interruption: it makes the
// character get out, and parks the kart in front of the action point again.
class KartDrive
{
public:
    KartDrive(MyHumanController& human, Ref<MyHumanActionPoint> point) : _human(human), _point(point) {}

    Task CoGetIn();
    void DriveLaps();
    void GetOut();

private:
    MyHumanController& _human;
    Ref<MyHumanActionPoint> _point;
    TaskHandle _laps;
    bool _isIn = false;
};

// The action of a character in the racer's costume: driving the kart for the action point's `duration`.
class CarRacerMyAction : public CommonMyAction
{
public:
    CarRacerMyAction(MyHumanController& human, Ref<MyHumanActionPoint> point) : CommonMyAction(human, point), _drive(human, point) {}

    Task CoPlay() override;
    void Exit() override;

private:
    KartDrive _drive;
};

// The skill of the racer's costume. The character drives until the skill ends.
class CarRacerSkillMyAction : public CommonSkillMyAction
{
public:
    CarRacerSkillMyAction(MyHumanController& human, Ref<MyHumanActionPoint> point, bool isUsingCamera)
        : CommonSkillMyAction(human, point, isUsingCamera), _drive(human, point)
    {
    }

    void Exit() override;

protected:
    Task Show() override;

private:
    KartDrive _drive;
};
