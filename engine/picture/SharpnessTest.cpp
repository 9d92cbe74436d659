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
        for (int picture = 0; picture < 200; ++picture)
        {
            const double hitch = picture % 40 == 0 ? 150 : 0;
            share = sharpness.After((c.always + c.pixels * share * share + hitch) / 1000);
        }
        EXPECT_EQ(share, c.expected) << c.always << " and " << c.pixels;
    }
}
