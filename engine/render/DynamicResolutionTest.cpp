#include "engine/render/DynamicResolution.h"

#include <gtest/gtest.h>

namespace
{
// Returns how long the pixels of a simulated frame take to render at this step, relative to the sharpest step.
double PixelCost(const DynamicResolution::Step& step)
{
    return step.share * step.share * (step.hasSamples ? 1 : 0.6);
}
}

// Each simulated frame takes `always` milliseconds, and up to `pixels` milliseconds more, depending on the resolution.
TEST(DynamicResolution, DropsOnlyAsFarAsSlowFramesNeed)
{
    struct Case
    {
        double always, pixels;
        DynamicResolution::Step expected;
    };

    DynamicResolution resolution;
    for (const Case& c : {Case{5, 10, {1, true}},
                          {12, 32, {1, false}},
                          {12, 48, {0.85f, false}},
                          {12, 200, {0.5f, false}},
                          {12, 48, {0.85f, false}},
                          {5, 10, {1, true}},
                          {24, 20, {0.85f, false}},
                          {20, 16, {1, false}},    // rises from the previous 0.85, because a frame at full resolution takes only 30 ms
                          {33, 4, {1, true}},      // a lower resolution would save next to nothing
                          {12, 48, {0.85f, false}}})
    {
        DynamicResolution::Step step;
        for (int frame = 0; frame < 1000; ++frame)
        {
            const double hitch = frame % 40 == 0 ? 150 : 0;
            step = resolution.AddFrame((c.always + c.pixels * PixelCost(step) + hitch) / 1000);
        }
        EXPECT_EQ(step, c.expected) << "always " << c.always << " ms, pixels " << c.pixels << " ms: expected resolution "
                                    << c.expected.share << " with multisampling " << c.expected.hasSamples << ", found " << step.share
                                    << " with " << step.hasSamples;
    }
}

TEST(DynamicResolution, ChangesOnlyOnceIfTheMachineIsBusyNowAndThen)
{
    DynamicResolution resolution;
    DynamicResolution::Step step;
    int changes = 0;
    for (int frame = 0; frame < 3000; ++frame)
    {
        const double pixels = frame / 100 % 2 == 0 ? 60 : 10;    // milliseconds
        const DynamicResolution::Step before = std::exchange(step, resolution.AddFrame(pixels * PixelCost(step) / 1000));
        changes += step != before;
    }
    EXPECT_EQ(changes, 1);
}
