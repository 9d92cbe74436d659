#pragma once

#include "game/humans/CommonSkillMyAction.h"

// A drive round the yard in the kart that stands before the racer's place. However it ends, they get out and the kart stands there again.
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

class CarRacerMyAction : public CommonMyAction
{
public:
    CarRacerMyAction(MyHumanController& human, Ref<MyHumanActionPoint> point) : CommonMyAction(human, point), _drive(human, point) {}

    Task CoPlay() override;
    void Exit() override;

private:
    KartDrive _drive;
};

// They drive on until the skill ends.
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
