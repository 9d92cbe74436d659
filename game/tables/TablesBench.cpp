#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "game/tables/Tables.h"

#include <benchmark/benchmark.h>

namespace
{
void LoadTables(benchmark::State& state)
{
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    MyDebug::SetEnabled(false);
    for ([[maybe_unused]] auto _ : state)
        if (!Tables::Initialize().empty())
            state.SkipWithError("a table is at fault");
    state.counters["atMost"] = 25;
}

BENCHMARK(LoadTables)->Name("all 39 tables, unsealed and read");
}
