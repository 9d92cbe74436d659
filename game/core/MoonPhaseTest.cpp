#include "game/core/MoonPhase.h"

#include <gtest/gtest.h>

TEST(MoonPhase, AgreesWithPublishedDates)
{
    EXPECT_EQ(MoonPhase::DateToJD(DateTime{2000, 1, 1, 12}.ToTicks()), 2451545);
    EXPECT_EQ(MoonPhase::DateToJD(DateTime{1582, 10, 15}.ToTicks()), 2299160.5);
    EXPECT_EQ(MoonPhase::DateToJD(DateTime{1582, 10, 4}.ToTicks()), 2299159.5);
    EXPECT_THROW(MoonPhase::DateToJD(DateTime{1582, 10, 10}.ToTicks()), std::out_of_range);

    // Dates from an astronomical almanac. Quarter 0 is the new Moon, 1 the first quarter, 2 the full Moon and 3 the last quarter.
    struct Case
    {
        DateTime date;
        double quarter;
    };

    for (const auto& [date, quarter] : {Case{{2024, 1, 11, 11, 57}, 0}, Case{{2024, 1, 18, 3, 53}, 1}, Case{{2024, 1, 25, 17, 54}, 2},
                                        Case{{2026, 12, 1, 6, 9}, 3}, Case{{2026, 12, 24, 1, 28}, 2}})
        EXPECT_NEAR(
            std::remainder(MoonPhase::GetMoonAge(date.ToTicks()) - quarter * MoonPhase::MoonCycleLength / 4, MoonPhase::MoonCycleLength), 0,
            0.01);

    const Ticks newYear = DateTime{2024, 1, 1}.ToTicks();
    for (int day = 0; day < 300; ++day)
    {
        const int phase = MoonPhase::GetMoonPhase(newYear + day * TicksPerDay);
        EXPECT_TRUE(phase >= 1 && phase <= 29);
    }
}
