#include "engine/render/DynamicResolution.h"

#include <gtest/gtest.h>

namespace
{
// What the pixels take of what they would at their sharpest
double Share(const DynamicResolution::Step& step)
{
    return step.share * step.share * (step.hasSamples ? 1 : 0.6);
}
}

// A machine needs some milliseconds for each picture, and more for all its pixels.
TEST(DynamicResolution, GivesUpPixelsOnlyWhereTheMachineIsSlow)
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
                          {20, 16, {1, false}},    // fewer pixels spared less than one might think
                          {33, 4, {1, true}},      // or next to nothing
                          {12, 48, {0.85f, false}}})
    {
        DynamicResolution::Step step;
        for (int picture = 0; picture < 1000; ++picture)
        {
            const double hitch = picture % 40 == 0 ? 150 : 0;
            step = resolution.AddFrame((c.always + c.pixels * Share(step) + hitch) / 1000);
        }
        EXPECT_EQ(step, c.expected) << c.always << " and " << c.pixels << ": " << step.share << step.hasSamples;
    }
}

TEST(DynamicResolution, DoesNotFlickerWhileTheMachineIsBusyNowAndThen)
{
    DynamicResolution resolution;
    DynamicResolution::Step step;
    int changes = 0;
    for (int picture = 0; picture < 3000; ++picture)
    {
        const double pixels = picture / 100 % 2 == 0 ? 60 : 10;
        const DynamicResolution::Step before = std::exchange(step, resolution.AddFrame(pixels * Share(step) / 1000));
        changes += step != before;
    }
    EXPECT_EQ(changes, 1);
}
