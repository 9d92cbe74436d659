/*
 * Checks unit limits, rounding and percentages against tables of values and expected texts.
 */
#include "game/core/NumUtils.h"

#include <gtest/gtest.h>

TEST(NumUtils, ShortensAmounts)
{
    struct Case
    {
        double value;
        std::string_view text;
    };

    // The unit is chosen before rounding, so 999999 becomes "1000a" rather than "1b", and 999.5
    // becomes "1000" without a unit. Negative amounts get no unit.
    for (const auto& [value, text] : {Case{0, "0"}, Case{999, "999"}, Case{999.5, "1000"}, Case{1000, "1a"}, Case{1500, "1.5a"},
                                      Case{999999, "1000a"}, Case{1e6, "1b"}, Case{1234567, "1.23b"}, Case{2.5e9, "2.5c"},
                                      Case{1e156, "1Z"}, Case{1e159, "infinite"}, Case{-1000, "-1000"}, Case{std::nan(""), "infinite"}})
        EXPECT_EQ(NumUtils::NumToString(value), text) << value;
    // The same amount as above, but rounded down.
    EXPECT_EQ(NumUtils::NumToStringFloor(999999), "999.99a");
    EXPECT_EQ(NumUtils::NumToStringFloor(12345), "12.34a");
}

TEST(NumUtils, WritesPercentages)
{
    struct Case
    {
        double value;
        std::string_view text;
    };

    for (const auto& [value, text] : {Case{0, "0%"}, Case{5, "5%"}, Case{5.5, "5.50%"}, Case{12.25, "12.3%"}, Case{150.7, "151%"}})
        EXPECT_EQ(NumUtils::NumToWithPercentString(value), text) << value;
}
