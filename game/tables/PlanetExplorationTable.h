#pragma once

#include "engine/base/Clock.h"
#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

ENUM(DifficultyType, None, Easy, Normal, Hard, VeryHard, Hell)

// An animal that has to come along, "None" for a free place.
struct PlanetExplorationAnimalInfo
{
    std::string AnimalId;
    int AnimalLv = 0;

    FIELDS(AnimalId, AnimalLv)
};

// A journey that a planet can offer.
struct PlanetExplorationInfo
{
    std::string PlanetExplorationId;
    std::string PlanetId;    // "Mars"
    ::DifficultyType DifficultyType{};
    int AdCount = 0;            // how often a film may shorten it
    int AdDecreaseTime = 0;     // minutes each time
    int ExplorationTime = 0;    // minutes
    Slots<PlanetExplorationAnimalInfo, 6> PlanetExplorationAnimalInfoList;
    Slots<RewardInfo, 3> RewardInfoList;    // some of them None

    FIELDS(PlanetExplorationId, PlanetId, DifficultyType, AdCount, AdDecreaseTime, ExplorationTime, PlanetExplorationAnimalInfoList,
           RewardInfoList)
};

// A journey under way.
struct CurrentPlanetExplorationInfo
{
    std::string Id;    // of its offer
    std::string PlanetId;
    Ticks StartTime = 0;
    int ExplorationTime = 0;    // minutes
    int AdCount = 0;            // films that can still shorten it

    Ticks EndTime() const { return StartTime + ExplorationTime * TicksPerMinute; }

    FIELDS(Id, PlanetId, StartTime, ExplorationTime, AdCount)
};

class PlanetExplorationTable : public Table<PlanetExplorationTable, PlanetExplorationInfo>
{
public:
    static constexpr int OfferCount = 3;

    PlanetExplorationTable() : Table("res_data_1025.txt") {}

    const std::vector<PlanetExplorationInfo>& PlanetExplorationTableList() const { return Rows(); }

    const PlanetExplorationInfo& GetPlanetExplorationInfo(const std::string& id) const { return Find(id); }

    // Draws a planet's three offers; fewer only if the planet has fewer. An easy one for an animal of the player is among them if possible.
    std::vector<PlanetExplorationInfo> GetRandomPlanetExplorationInfoList(const std::string& planetId) const;
};
