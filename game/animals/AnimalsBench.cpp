#include "game/GardenPlayer.h"
#include "game/animals/PopupAnimalManager.h"

namespace
{
// From the tap until the list can be drawn
void OpenTheAnimals(benchmark::State& state)
{
    GardenPlayer player;
    player.TimeOpening<PopupAnimalManager>(state);
    state.counters["atMost"] = 2;
}

BENCHMARK(OpenTheAnimals)->Unit(benchmark::kMillisecond);
}
