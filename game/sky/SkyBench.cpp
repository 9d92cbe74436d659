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
void CreateSky()
{
    Clock::Simulate(DateTime{2026, 12, 24, 23, 20}.ToTicks());
    Layout::Create("scSky");
    for (int frame = 0; frame < 200; ++frame)
        World::Frame(1 / 60.0);
}

// Measures how long a frame takes while the whole sky is turning: all 88 constellations with lines, pictures and names, 5,000 stars, and
// the planets.
void DrawTurningSky(benchmark::State& state)
{
    CreateSky();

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

BENCHMARK(DrawTurningSky)->Unit(benchmark::kMillisecond);

// Measures how long the sky takes to update after the camera has turned. While the player turns the camera, this happens in every frame.
// Names and planets are turned towards the camera, and constellations that are out of view are hidden.
void UpdateAfterCameraTurn(benchmark::State& state)
{
    CreateSky();
    for (auto _ : state)
    {
        Camera::Main()->Owner()->Rotate({0, 1, 0}, 0.5f);
        StarBillboardSystem::Instance()->UpdateBillboardRotate();
        ConstellationManager::Instance()->UpdateAllConstellation(true, false);
    }
    state.counters["atMost"] = 0.05;
    World::Reset();
}

BENCHMARK(UpdateAfterCameraTurn)->Unit(benchmark::kMillisecond);

// Measures how long the constellation list takes to update, which it does every second while it is open.
void UpdateConstellationList(benchmark::State& state)
{
    GardenPlayer garden;
    auto* list = PopupManager::instance->ShowPopup<PopupConstellationManager>();
    garden.Advance(1);
    for (auto _ : state)
        list->UpdateUI();
    state.counters["atMost"] = 0.2;
}

BENCHMARK(UpdateConstellationList)->Unit(benchmark::kMillisecond);
}
