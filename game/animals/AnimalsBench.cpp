#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "game/animals/PopupAnimalManager.h"
#include "game/camera/MyCinematicManager.h"
#include "game/ui/PopupManager.h"

#include <benchmark/benchmark.h>

namespace
{
// From the tap until the list can be drawn
void OpenTheAnimals(benchmark::State& state)
{
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    MyDebug::SetEnabled(false);
    HeadlessPlayer player("scStars");
    player.WaitUntil([] { return !MyCinematicManager::IsRunning(); });
    for (auto _ : state)
    {
        auto* list = PopupManager::instance->ShowPopup<PopupAnimalManager>();
        player.Advance(1.0 / HeadlessPlayer::FramesPerSecond);

        state.PauseTiming();
        list->DestroyMe();
        player.Advance(1);
        state.ResumeTiming();
    }
    state.counters["atMost"] = 2;
}

BENCHMARK(OpenTheAnimals)->Unit(benchmark::kMillisecond);
}
