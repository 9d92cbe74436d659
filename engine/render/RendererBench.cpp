#include "engine/base/Random.h"
#include "engine/input/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/render/Stars.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

namespace
{
// The garden with its twelve folk under 5,000 stars, on a phone's screen. At most 150 drawing calls and 250,000 triangles.
void DrawTheGarden(benchmark::State& state)
{
    Renderer::Open();
    Renderer::SetDrawing(true);
    Screen::Resize(1080, 1920);
    Layout::Create("GardenPreview");
    std::vector<Stars::Star> stars(5000);
    std::mt19937 chance(1);
    std::uniform_real_distribution<float> place(-1, 1);
    for (Stars::Star& star : stars)
        star = {.position = glm::normalize(Vector3(place(chance), std::abs(place(chance)), place(chance))) * 500.0f, .size = 3};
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
    state.counters["atMost"] = 33;
    World::Reset();
    Renderer::SetDrawing(false);
}

const bool isRegistered = benchmark::RegisterBenchmark("the garden, drawn in software", DrawTheGarden)->UseRealTime() != nullptr;
}
