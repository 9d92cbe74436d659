#pragma once

#include "engine/base/Clock.h"
#include "engine/ui/Label.h"

// The time that is left, by the game's clock.
//
//     <Countdown id="restLabel" size="27" colour="quiet" onEnd="UpdateUI"/>       restLabel->CountTo(endTime);
class Countdown : public Label
{
public:
    bool showsDays = false;    // from a day on whole days, "3 d"; else all of its hours, "72:00:00"
    Action onEnd;              // once

    void CountTo(Ticks end);

    static std::string TextOf(Ticks left, bool showsDays);

protected:
    void OnUpdate() override;

private:
    void Show(Ticks left);

    Ticks _end = 0;    // 0 counts nothing
};
