#include "game/ui/Countdown.h"

#include "game/GameTest.h"
#include "game/core/MyDeviceTime.h"

namespace
{
class CountdownTest : public GardenGameTest
{
};
}

TEST_F(CountdownTest, ShowsTheTimeLeftAndCallsOnEndOnce)
{
    int ends = 0;
    auto* label = Create<Countdown>();
    label->onEnd = Action([&] { ++ends; });
    label->CountTo(MyDeviceTime::DateTimeNow() + TicksPerDay * 3 + TicksPerHour);
    EXPECT_EQ(label->ShownText(), "73:00:00");
    label->showsDays = true;
    Advance(0.1);
    EXPECT_EQ(label->ShownText(), "3 d");

    label->CountTo(MyDeviceTime::DateTimeNow() + TicksPerSecond * 2);
    Advance(1.5);
    EXPECT_EQ(ends, 0);
    Advance(2);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(label->ShownText(), "00:00:00");
}
