#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/ui/Painter.h"
#include "engine/ui/WorldCanvas.h"
#include "game/GardenPlayer.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"
#include "game/sky/PopupConstellationManager.h"
#include "game/sky/StarBillboardSystem.h"
#include "game/ui/PopupManager.h"

namespace
{
void OpenTheSky()
{
    Clock::Simulate(DateTime{2026, 12, 24, 23, 20}.ToTicks());
    Layout::Create("scSky");
    for (int frame = 0; frame < 200; ++frame)
        World::Frame(1 / 60.0);
}

// A frame of the whole sky while it turns: all 88 figures with lines, pictures and names, 5,000 stars, the planets.
void TurnTheSky(benchmark::State& state)
{
    OpenTheSky();

    const Camera& camera = *Camera::Main();
    Painter painter;
    Canvas::DrawList drawList;
    for (auto _ : state)
    {
        World::Frame(1 / 60.0);
        const Matrix4 toScreen = camera.ProjectionMatrix() * camera.ViewMatrix();
        painter.Begin();
        for (const WorldCanvas* canvas : WorldCanvas::All())
        {
            drawList.shown.clear();
            Canvas::Collect(canvas->Owner(), drawList);
            painter.DrawInWorld(drawList, 3, toScreen);
        }
        painter.End();
    }
    state.counters["atMost"] = 0.3;
    World::Reset();
}

BENCHMARK(TurnTheSky)->Unit(benchmark::kMillisecond);

// What each step of a gesture costs for everything flat in the sky.
void FaceTheCamera(benchmark::State& state)
{
    OpenTheSky();
    for (auto _ : state)
    {
        Camera::Main()->Owner()->Rotate({0, 1, 0}, 0.5f);
        StarBillboardSystem::Instance()->UpdateBillboardRotate();
        ConstellationManager::Instance()->UpdateAllConstellation(true, false);
    }
    state.counters["atMost"] = 0.05;
    World::Reset();
}

BENCHMARK(FaceTheCamera)->Unit(benchmark::kMillisecond);

// What the open list works out anew each second.
void TellTheSkysList(benchmark::State& state)
{
    GardenPlayer garden;
    auto* list = PopupManager::instance->ShowPopup<PopupConstellationManager>();
    garden.Advance(1);
    for (auto _ : state)
        list->UpdateUI();
    state.counters["atMost"] = 0.2;
}

BENCHMARK(TellTheSkysList)->Unit(benchmark::kMillisecond);
}
