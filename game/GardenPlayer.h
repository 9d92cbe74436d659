#pragma once

#include "engine/app/HeadlessPlayer.h"
#include "game/camera/MyCinematicManager.h"
#include "game/ui/PopupManager.h"

#include <benchmark/benchmark.h>

// A headless player for benchmarks. It starts on the island, after the opening cinematic, with all popups closed.
class GardenPlayer : public HeadlessPlayer
{
public:
    GardenPlayer() : HeadlessPlayer("scStars") { CloseStartupPopups(); }

    // Waits for the opening cinematic to end, then closes the startup popups until no more appear.
    void CloseStartupPopups()
    {
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });
        for (int secondsWithoutPopup = 0; secondsWithoutPopup < 3; ++secondsWithoutPopup)
        {
            Advance(1);
            if (!PopupManager::instance->IsRootPopup())
            {
                Back();
                secondsWithoutPopup = 0;
            }
        }
    }

    // Measures how long a popup takes to open, up to the end of its first frame. Closing it isn't timed.
    template <class P>
    void TimeOpening(benchmark::State& state)
    {
        for (auto _ : state)
        {
            auto* popup = PopupManager::instance->ShowPopup<P>();
            Advance(1.0 / FramesPerSecond);

            state.PauseTiming();
            popup->DestroyMe();
            Advance(1);
            state.ResumeTiming();
        }
    }
};
