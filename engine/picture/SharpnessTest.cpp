#include "engine/picture/Sharpness.h"

#include <gtest/gtest.h>

// A machine needs some milliseconds for each picture, and more for all its pixels.
TEST(Sharpness, GivesUpPixelsOnlyWhereTheMachineIsSlow)
{
    struct Case
    {
        double always, pixels;
        float expected;
    };

    Sharpness sharpness;
    for (const Case& c : {Case{5, 10, 1}, {12, 36, 0.72f}, {12, 200, 0.5f}, {12, 36, 0.6f}, {5, 10, 1}})
    {
        float share = 1;
        for (int picture = 0; picture < 1000; ++picture)
        {
            const double hitch = picture % 40 == 0 ? 150 : 0;
            share = sharpness.After((c.always + c.pixels * share * share + hitch) / 1000);
        }
        EXPECT_EQ(share, c.expected) << c.always << " and " << c.pixels;
    }
}

TEST(Sharpness, DoesNotFlickerWhileTheMachineIsBusyNowAndThen)
{
    Sharpness sharpness;
    float share = 1;
    int changes = 0;
    for (int picture = 0; picture < 3000; ++picture)
    {
        const double pixels = picture / 100 % 2 == 0 ? 60 : 10;
        const float before = std::exchange(share, sharpness.After(pixels * share * share / 1000));
        changes += share != before;
    }
    EXPECT_EQ(changes, 1);
}
