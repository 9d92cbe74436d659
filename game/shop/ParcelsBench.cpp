#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "game/camera/MyCinematicManager.h"
#include "game/shop/PackageShop.h"

#include <benchmark/benchmark.h>

namespace
{
// Three windows of the shop, two of them with somebody in a costume
void LayOutTheParcels(benchmark::State& state)
{
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    MyDebug::SetEnabled(false);
    HeadlessPlayer player("scStars");
    player.WaitUntil([] { return !MyCinematicManager::IsRunning(); });
    for (auto _ : state)
    {
        auto* shop = ::Create<PackageShop>(FindObject("PopupPivot"));
        player.Advance(1.0 / HeadlessPlayer::FramesPerSecond);

        state.PauseTiming();
        World::Destroy(shop->Owner());
        player.Advance(1);
        state.ResumeTiming();
    }
    state.counters["atMost"] = 4;
}

BENCHMARK(LayOutTheParcels)->Unit(benchmark::kMillisecond);
}
