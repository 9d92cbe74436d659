#pragma once

#include "engine/app/HeadlessPlayer.h"
#include "game/camera/MyCinematicManager.h"
#include "game/ui/PopupManager.h"

#include <benchmark/benchmark.h>

// Plays in the garden for a benchmark, once its start has been seen.
class GardenPlayer : public HeadlessPlayer
{
public:
    GardenPlayer() : HeadlessPlayer("scStars") { CloseStartupPopups(); }

    // Until the start has been seen, and what greets whoever returns
    void CloseStartupPopups()
    {
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });
        for (int quiet = 0; quiet < 3; ++quiet)
        {
            Advance(1);
            if (!PopupManager::instance->IsRootPopup())
            {
                Back();
                quiet = 0;
            }
        }
    }

    // From the tap until the popup can be drawn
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
