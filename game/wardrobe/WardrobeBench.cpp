#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/GameData.h"
#include "game/tables/HumanEquipTable.h"
#include "game/ui/PopupManager.h"
#include "game/wardrobe/PopupBook.h"

#include <benchmark/benchmark.h>

namespace
{
// From the tap until all costumes can be drawn, for who has them all
void OpenTheBook(benchmark::State& state)
{
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    MyDebug::SetEnabled(false);
    HeadlessPlayer player("scStars");
    player.WaitUntil([] { return !MyCinematicManager::IsRunning(); });
    for (const HumanEquipTableInfo& info : HumanEquipTable::Instance()->Rows())
        GameData::instance->SaveUserInfo.GotHumanEquipList.push_back({.Id = info.HumanEquipId, .Level = 3, .Count = 4, .IsOpen = true});
    for (auto _ : state)
    {
        auto* book = PopupManager::instance->ShowPopup<PopupBook>();
        player.Advance(1.0 / HeadlessPlayer::FramesPerSecond);

        state.PauseTiming();
        book->DestroyMe();
        player.Advance(1);
        state.ResumeTiming();
    }
    state.counters["atMost"] = 4;
}

BENCHMARK(OpenTheBook)->Unit(benchmark::kMillisecond);
}
