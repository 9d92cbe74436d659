#include "engine/render/TimeStepLimiter.h"

#include <gtest/gtest.h>

TEST(TimeStepLimiter, AHitchIsNoJumpAndASlowMachineLosesNothing)
{
    TimeStepLimiter limiter;
    const auto lived = [&](double seconds, int pictures)
    {
        double sum = 0;
        for (int picture = 0; picture < pictures; ++picture)
            sum += limiter.After(seconds);
        return sum;
    };
    for (const double slow : {0.1, 0.25, 0.9})
    {
        EXPECT_NEAR(lived(0.016, 600), 600 * 0.016, 1e-6);
        EXPECT_NEAR(lived(30, 1), 0.1, 1e-6);    // a scene has come, or the machine was busy
        EXPECT_LT(lived(0.5, 1), 0.25);
        EXPECT_NEAR(lived(0.016, 600), 600 * 0.016, 1e-6);
        EXPECT_NEAR(lived(slow, 1000), 1000 * slow, 4 * slow) << slow;
    }
}
