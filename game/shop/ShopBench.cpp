#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "game/camera/MyCinematicManager.h"
#include "game/shop/PopupShopNew.h"
#include "game/ui/PopupManager.h"

#include <benchmark/benchmark.h>

namespace
{
// From the tap until the whole page can be drawn, with its three parcels
void OpenTheShop(benchmark::State& state)
{
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    MyDebug::SetEnabled(false);
    HeadlessPlayer player("scStars");
    player.WaitUntil([] { return !MyCinematicManager::IsRunning(); });
    for (auto _ : state)
    {
        auto* shop = PopupManager::instance->ShowPopup<PopupShopNew>();
        player.Advance(1.0 / HeadlessPlayer::FramesPerSecond);

        state.PauseTiming();
        shop->DestroyMe();
        player.Advance(1);
        state.ResumeTiming();
    }
    state.counters["atMost"] = 16;
}

BENCHMARK(OpenTheShop)->Unit(benchmark::kMillisecond);
}
