#pragma once

#include "engine/base/Clock.h"
#include "engine/ui/Label.h"

// A label that counts down to a given time, by the game's clock.
//
//     <Countdown id="restLabel" size="27" colour="quiet" onEnd="UpdateUI"/>
//
//     restLabel->CountTo(endTime);
class Countdown : public Label
{
public:
    bool showsDays = false;    // shows "3 d" instead of "72:00:00" while at least a day is left
    Action onEnd;              // called once for each CountTo, when the time is up

    void CountTo(Ticks end);

    static std::string TextOf(Ticks left, bool showsDays);

protected:
    void OnUpdate() override;

private:
    void Show(Ticks left);

    Ticks _end = 0;    // 0 while no countdown is running
};
