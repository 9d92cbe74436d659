#include "game/GardenPlayer.h"
#include "game/animals/PopupAnimalManager.h"

namespace
{
// Measures how long the animal list takes to open, up to the end of its first frame.
void OpenAnimalList(benchmark::State& state)
{
    GardenPlayer player;
    player.TimeOpening<PopupAnimalManager>(state);
    state.counters["atMost"] = 2;    // milliseconds
}

BENCHMARK(OpenAnimalList)->Unit(benchmark::kMillisecond);
}
