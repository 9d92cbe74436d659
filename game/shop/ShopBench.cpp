#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/GameData.h"
#include "game/shop/PopupShopNew.h"
#include "game/ui/PopupManager.h"

#include <benchmark/benchmark.h>

namespace
{
// In a garden that has the whole page
class ShopPlayer : public HeadlessPlayer
{
public:
    ShopPlayer() : HeadlessPlayer(OpenContent())
    {
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });
        GameData::instance->SaveUserInfo.MakingTutorialStep = MakingTutorialStep::MakingTutorialComplete;
    }

private:
    static std::string_view OpenContent()
    {
        Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
        MyDebug::SetEnabled(false);
        return "scStars";
    }
};

// From the tap until it can be drawn
void OpenTheShop(benchmark::State& state)
{
    ShopPlayer player;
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

// Each second: prices, times, and what can be taken now
void LookAfterTheShop(benchmark::State& state)
{
    ShopPlayer player;
    auto* shop = PopupManager::instance->ShowPopup<PopupShopNew>();
    player.Advance(1);
    for (auto _ : state)
        shop->UpdateUI();
    state.counters["atMost"] = 0.2;
}

BENCHMARK(LookAfterTheShop)->Unit(benchmark::kMillisecond);
}
