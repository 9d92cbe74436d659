#include "game/tables/Tables.h"

#include <benchmark/benchmark.h>

namespace
{
void LoadTables(benchmark::State& state)
{
    for ([[maybe_unused]] auto _ : state)
        if (!Tables::Initialize().empty())
            state.SkipWithError("a table is at fault");
    state.counters["atMost"] = 25;
}

BENCHMARK(LoadTables)->Name("all 39 tables, unsealed and read");
}
