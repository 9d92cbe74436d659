#include "engine/input/Screen.h"
#include "engine/render/Renderer.h"
#include "game/photos/PhotoFilters.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

namespace
{
double DrawFrame()
{
    const auto start = std::chrono::steady_clock::now();
    World::Frame(1 / 60.0);
    glFinish();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Measures how much longer a frame takes with a filter, at a phone's resolution. Only the fastest frames count, so that other running
// programs don't distort the result. The scene is empty, because the time doesn't depend on the image.
void MeasureFilter(benchmark::State& state, CameraFilterType type)
{
    Renderer::Open();
    Renderer::SetDrawing(true);
    Screen::Resize(1080, 1920);
    Object& camera = *World::Create("Camera");
    for ([[maybe_unused]] auto _ : state)
    {
        std::array<double, 2> best{1, 1};
        for (int frame = 0; frame < 20; ++frame)
        {
            const bool isOn = frame % 2 == 1;
            PhotoFilters::Enable(camera, type, isOn);
            best[isOn] = std::min(best[isOn], DrawFrame());
        }
        state.SetIterationTime(best[true] - best[false]);
    }
    state.counters["atMost"] = 10;
    World::Reset();
    Renderer::SetDrawing(false);
}

const bool areRegistered = []
{
    for (const auto& [name, value] : NamesOf(CameraFilterType{}).All())
        if (value > 0)
            benchmark::RegisterBenchmark(("photo filter " + std::string(name)).c_str(), MeasureFilter, static_cast<CameraFilterType>(value))
                ->UseManualTime()
                ->Iterations(1)
                ->Unit(benchmark::kMillisecond);
    return true;
}();
}
