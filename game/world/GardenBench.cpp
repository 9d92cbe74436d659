#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "engine/input/Screen.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Sharpness.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/GameData.h"
#include "game/rules/AreaRules.h"
#include "game/rules/HumanHelper.h"
#include "game/rules/MakingObjHelper.h"
#include "game/tables/AnimalTable.h"
#include "game/tables/AreaTable.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/MakingObjTable.h"
#include "game/ui/StartOffer.h"
#include "game/world/MyAreaController.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

namespace
{
// A garden in which everything is open and fully grown, with all its folk at work in whole costumes, more animals than it has room for, and every decoration.
class GrownGarden : public HeadlessPlayer
{
public:
    GrownGarden() : HeadlessPlayer("scStars")
    {
        StartOffer::areWelcome = false;
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });
        SaveUserInfo& save = GameData::instance->SaveUserInfo;
        save.IsTutorial = save.IsShopTutorial = false;
        for (const AreaInfo& info : AreaTable::Instance()->AreaTableList())
        {
            AreaRules::UnlockReached();
            GotAreaInfo& area = *AreaRules::Find(info.AreaId);
            area.IsOpen = true;
            area.Level = info.MaxLvUp;
        }
        for (GotHumanInfo& human : save.GotHumanList)
        {
            const int set = static_cast<int>(&human - save.GotHumanList.data()) % 11 + 1;
            human.IsOpen = true;
            for (const HumanEquipTableInfo& piece : HumanEquipTable::Instance()->GetSetEquipList(set))
                HumanHelper(human.Id).SetEquip(piece.EquipType, piece.HumanEquipId);
        }
        const std::vector<AnimalInfo> kinds = AnimalTable::Instance()->GetUseAnimalInfoList();
        for (size_t animal = 0; animal < 40; ++animal)
            save.GotAnimalList.push_back({.AnimalId = kinds[animal % kinds.size()].AnimalId, .Position = {animal % 8 * 3.0f - 10, 0, -14}});
        for (const MakingObjTableInfo& info : MakingObjTable::Instance()->MakingObjTableInfoList())
            while (MakingObjHelper::AddMakingObj(info.MakingObjId))
                ;
        save.Star = save.Heart = 1e30;
        GameData::instance->SaveCurrentSaveUserInfo(false);
        Quit();
        Start();
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });
    }
};

// One frame of the whole game, all but the drawing
void PlayTheGarden(benchmark::State& state)
{
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    MyDebug::SetEnabled(false);
    GrownGarden garden;
    if (state.range(0))
        garden.Tap("areaButton");
    garden.Advance(1);
    for (auto _ : state)
        garden.Advance(1.0 / HeadlessPlayer::FramesPerSecond);
    state.counters["atMost"] = 0.5;
}

// The picture as a phone's screen gets it from a machine that draws in software: as sharp as leaves thirty a second.
void DrawTheGrownGarden(benchmark::State& state)
{
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    MyDebug::SetEnabled(false);
    Picture::Open();
    Screen::Resize(1080, 1920);
    GrownGarden garden;
    garden.Advance(1);
    Picture::SetDrawing(true);

    Sharpness sharpness;
    Sharpness::Step step;
    const auto draw = [&]
    {
        const auto start = std::chrono::steady_clock::now();
        garden.Advance(1.0 / HeadlessPlayer::FramesPerSecond);
        glFinish();
        const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
        Picture::SetSharpness(step = sharpness.After(taken.count()));
    };
    for (int picture = 0; picture < 90; ++picture)    // it settles
        draw();

    DrawCount::Take();
    for (auto _ : state)
        draw();
    const DrawCount drawn = DrawCount::Take();
    state.counters["calls"] = static_cast<double>(drawn.calls) / static_cast<double>(state.iterations());
    state.counters["triangles"] = static_cast<double>(drawn.triangles) / static_cast<double>(state.iterations());
    state.counters["sharpness"] = step.share;
    state.counters["samples"] = step.hasSamples;
    state.counters["atMost"] = 33;
    Picture::SetSharpness({});
    Picture::SetDrawing(false);
}

BENCHMARK(DrawTheGrownGarden)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(PlayTheGarden)->ArgName("withList")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
}
