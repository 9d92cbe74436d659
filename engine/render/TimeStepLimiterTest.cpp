#include "engine/render/TimeStepLimiter.h"

#include <gtest/gtest.h>

TEST(TimeStepLimiter, ShortensASingleLongFrameButNotTheFramesOfASlowDevice)
{
    TimeStepLimiter limiter;
    const auto gameTime = [&](double seconds, int frames)
    {
        double sum = 0;
        for (int frame = 0; frame < frames; ++frame)
            sum += limiter.After(seconds);
        return sum;
    };
    for (const double slow : {0.1, 0.25, 0.9})
    {
        EXPECT_NEAR(gameTime(0.016, 600), 600 * 0.016, 1e-6);
        EXPECT_NEAR(gameTime(30, 1), 0.1, 1e-6);    // a single long frame, for example while a scene loads
        EXPECT_LT(gameTime(0.5, 1), 0.25);
        EXPECT_NEAR(gameTime(0.016, 600), 600 * 0.016, 1e-6);
        EXPECT_NEAR(gameTime(slow, 1000), 1000 * slow, 4 * slow) << slow;
    }
}
