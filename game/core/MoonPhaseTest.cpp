#include "game/core/MoonPhase.h"

#include <gtest/gtest.h>

TEST(MoonPhase, CountsDaysAndPhases)
{
    EXPECT_EQ(MoonPhase::DateToJD(DateTime{2000, 1, 1, 12}.ToTicks()), 2451545);
    EXPECT_EQ(MoonPhase::DateToJD(DateTime{1582, 10, 15}.ToTicks()), 2299160.5);
    EXPECT_EQ(MoonPhase::DateToJD(DateTime{1582, 10, 4}.ToTicks()), 2299159.5);
    EXPECT_THROW(MoonPhase::DateToJD(DateTime{1582, 10, 10}.ToTicks()), std::out_of_range);

    const Ticks newYear = DateTime{2024, 1, 1}.ToTicks();
    EXPECT_NEAR(MoonPhase::GetMoonAge(newYear), 18.557, 0.0005);
    EXPECT_EQ(MoonPhase::GetMoonPhase(newYear), 18);
    EXPECT_NEAR(MoonPhase::GetMoonAge(MoonPhase::GetNextMoonPhaseDate(newYear)), 19, 1e-6);

    for (int day = 0; day < 300; ++day)
    {
        const int phase = MoonPhase::GetMoonPhase(newYear + day * TicksPerDay);
        EXPECT_TRUE(phase >= 1 && phase <= 29);
    }
}
