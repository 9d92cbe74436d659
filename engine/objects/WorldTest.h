#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/layout/Layout.h"
#include "engine/tasks/Scheduler.h"

#include <gtest/gtest.h>

// An empty world on a clock that the test turns.
class WorldTest : public testing::Test
{
protected:
    WorldTest()
    {
        MyDebug::SetEnabled(false);
        MyDebug::Listen(
            [this](MyDebug::Level level, std::string_view message)
            {
                if (level != MyDebug::Level::Info)
                    complaints.emplace_back(message);
            });
    }

    ~WorldTest() override
    {
        World::Reset();
        ResetOnRestartBase::ResetAll();
        MyDebug::Listen({});
        Content::ForgetProvided();
        Layout::Forget();
    }

    // Plays frames of a sixtieth of a second.
    static void Advance(double seconds)
    {
        for (int frame = 0, frames = static_cast<int>(std::lround(seconds * 60)); frame < frames; ++frame)
            World::Frame(1 / 60.0);
    }

    std::vector<std::string> complaints;    // warnings and errors in the log
};
