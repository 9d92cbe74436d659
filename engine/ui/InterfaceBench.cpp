#include "engine/base/Content.h"
#include "engine/ui/Painter.h"

#include <benchmark/benchmark.h>

namespace
{
// Creates a popup with about thirty widgets.
Object* Open()
{
    static const bool isProvided = []
    {
        std::string xml = R"(<Canvas><Box style="card" width="980" height="1290" title="Areas">)";
        for (int row = 0; row < 5; ++row)
            xml +=
                R"(<Box style="row" y=")" + std::to_string(345 - 216 * row) +
                R"("><Label text="Moonlit Farm" x="-200" y="30"/><Label text="18.4a +2.1a" x="-200" y="-30" size="27"/><Button style="primary" x="200" text="Level up"/></Box>)";
        Content::Provide("layouts/BenchPopup.xml", xml + "</Box></Canvas>");
        return true;
    }();
    return isProvided ? Layout::Create("BenchPopup") : nullptr;
}

void MakeAndDestroyAPopup(benchmark::State& state)
{
    for (auto _ : state)
    {
        World::Destroy(Open());
        World::Frame(0);
    }
}

BENCHMARK(MakeAndDestroyAPopup)->Unit(benchmark::kMicrosecond);

// Opens a popup and prepares its first frame: lays out the texts and sorts everything into draw calls.
void OpenAPopup(benchmark::State& state)
{
    Painter painter;
    Canvas::DrawList drawList;
    for (auto _ : state)
    {
        Object* popup = Open();
        World::Frame(1 / 60.0);
        Canvas::Collect(drawList);
        painter.Begin();
        painter.Draw(drawList);
        painter.End();
        World::Destroy(popup);
    }
    state.counters["widgets"] = static_cast<double>(drawList.shown.size());
    state.counters["drawCalls"] = static_cast<double>(painter.Batches().size());
}

BENCHMARK(OpenAPopup)->Unit(benchmark::kMicrosecond);

// Prepares a frame while a popup is already open.
void DrawAPopup(benchmark::State& state)
{
    Painter painter;
    Canvas::DrawList drawList;
    Object* popup = Open();
    for (auto _ : state)
    {
        Canvas::Collect(drawList);
        painter.Begin();
        painter.Draw(drawList);
        painter.End();
    }
    World::Destroy(popup);
}

BENCHMARK(DrawAPopup)->Unit(benchmark::kMicrosecond);
}
