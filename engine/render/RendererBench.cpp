#include "engine/base/Random.h"
#include "engine/input/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/render/Stars.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

namespace
{
// Measures how long it takes to render a frame of the island, with twelve characters and 5,000 stars, at the resolution of a phone. The
// frame should need at most 150 draw calls and 250,000 triangles.
void DrawTheGarden(benchmark::State& state)
{
    Renderer::Open();
    Renderer::SetDrawing(true);
    Screen::Resize(1080, 1920);
    Layout::Create("GardenPreview");
    std::vector<Stars::Star> stars(5000);
    std::mt19937 random(1);
    std::uniform_real_distribution<float> place(-1, 1);
    for (Stars::Star& star : stars)
        star = {.position = glm::normalize(Vector3(place(random), std::abs(place(random)), place(random))) * 500.0f, .size = 3};
    World::Create("Stars")->AddComponent<Stars>()->Set(stars);
    World::Frame(1 / 60.0);

    DrawCount::Take();
    for ([[maybe_unused]] auto _ : state)
    {
        World::Frame(1 / 60.0);
        glFinish();
    }
    const DrawCount drawn = DrawCount::Take();
    state.counters["calls"] = static_cast<double>(drawn.calls) / static_cast<double>(state.iterations());
    state.counters["triangles"] = static_cast<double>(drawn.triangles) / static_cast<double>(state.iterations());
    state.counters["atMost"] = 33;    // maximum acceptable time per frame, in milliseconds
    World::Reset();
    Renderer::SetDrawing(false);
}

const bool isRegistered = benchmark::RegisterBenchmark("a frame of the garden, without a display", DrawTheGarden)->UseRealTime() != nullptr;
}
