#include "game/tables/Tables.h"

#include <benchmark/benchmark.h>

namespace
{
void LoadTables(benchmark::State& state)
{
    for ([[maybe_unused]] auto _ : state)
        if (!Tables::Initialize().empty())
            state.SkipWithError("expected tables without errors; ./tool tables check lists the errors");
    state.counters["atMost"] = 25;    // milliseconds
}

BENCHMARK(LoadTables)->Name("all 39 tables, decrypted and read");
}
