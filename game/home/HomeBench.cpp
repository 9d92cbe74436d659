#include "game/GardenPlayer.h"
#include "game/core/GameData.h"
#include "game/core/PPManager.h"
#include "game/tables/AnimalTable.h"
#include "game/tables/AreaTable.h"
#include "game/tables/ConstellationsTable.h"
#include "game/tables/HumanCharTable.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/PlanetExplorationTable.h"
#include "game/ui/HudEntry.h"

namespace
{
// Unlocks everything and leaves the player with nothing to do. This is the worst case for HudEntry::isMarked, which returns true as soon as
// it finds something to do: here, it has to check every area, character and so on.
void UnlockEverything(SaveUserInfo& save)
{
    constexpr int highestLevel = 100'000;
    save.GotAreaList.clear();
    save.GotHumanList.clear();
    for (const AreaInfo& info : AreaTable::Instance()->AreaTableList())
    {
        save.GotAreaList.push_back({.Id = std::string(EnumName(info.AreaId)), .IsOpen = true, .Level = highestLevel});
        save.GotHumanList.push_back({.Id = info.HumanCharId, .Level = highestLevel, .IsOpen = true});
    }
    save.GotUIAnimalList.clear();
    for (const AnimalInfo& info : AnimalTable::Instance()->GetUseAnimalInfoList())
        save.GotUIAnimalList.push_back({.AnimalId = info.AnimalId, .IsOpen = true, .Level = 50});
    for (const HumanEquipTableInfo& info : HumanEquipTable::Instance()->Rows())
        save.GotHumanEquipList.push_back({.Id = info.HumanEquipId, .Level = 3, .IsOpen = true, .IsGetGem = true});
    save.GotConstellationList.clear();
    for (const ConstellationsTableInfo& info : ConstellationsTable::Instance()->ConstellationsTableListForUI())
    {
        save.GotConstellationList.push_back({.Id = info.ConstellationsId, .IsOpen = true});
        save.ConstellationLabList.push_back({info.ConstellationsId, highestLevel});
    }
    save.Heart = save.Star = 0;
    std::vector<CurrentPlanetExplorationInfo> journeys;
    for (const std::string planet : {"Mercury", "Venus", "Mars", "Jupiter", "Saturn", "Uranus", "Neptune", "Sun"})
    {
        save.GotPlanetList.push_back({.Id = planet, .IsOpen = true});
        journeys.push_back({.Id = planet + "1", .PlanetId = planet, .StartTime = MyDeviceTime::DateTimeNow(), .ExplorationTime = 600});
    }
    PPManager::SetCurrentPlanetExplorationList(journeys);
}

void CallAllIsMarkedFunctions(benchmark::State& state)
{
    GardenPlayer player;
    UnlockEverything(Save());
    for (auto _ : state)
        for (int zone = 0; zone <= static_cast<int>(HudZone::SettingTiles); ++zone)
            for (const HudEntry* entry : HudEntry::Shown(static_cast<HudZone>(zone)))
                if (entry->isMarked)
                    benchmark::DoNotOptimize(entry->isMarked());
    state.counters["atMost"] = 0.2;
}

BENCHMARK(CallAllIsMarkedFunctions)->Unit(benchmark::kMillisecond);
}
