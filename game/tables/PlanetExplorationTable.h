#pragma once

#include "engine/base/Clock.h"
#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

ENUM(DifficultyType, None, Easy, Normal, Hard, VeryHard, Hell)

// An animal that an exploration needs.
struct PlanetExplorationAnimalInfo
{
    std::string AnimalId;    // "None" in unused slots
    int AnimalLv = 0;        // minimum level of the animal

    FIELDS(AnimalId, AnimalLv)
};

// An exploration of a planet: the animals that it needs, its duration and its rewards.
struct PlanetExplorationInfo
{
    std::string PlanetExplorationId;
    std::string PlanetId;    // such as "Mars"
    ::DifficultyType DifficultyType{};
    int AdCount = 0;            // how many rewarded ads the player can watch to shorten the exploration
    int AdDecreaseTime = 0;     // minutes by which each ad shortens it
    int ExplorationTime = 0;    // minutes
    Slots<PlanetExplorationAnimalInfo, 6> PlanetExplorationAnimalInfoList;
    Slots<RewardInfo, 3> RewardInfoList;    // unused slots have RewardType::None

    FIELDS(PlanetExplorationId, PlanetId, DifficultyType, AdCount, AdDecreaseTime, ExplorationTime, PlanetExplorationAnimalInfoList,
           RewardInfoList)
};

// An exploration that is in progress.
struct CurrentPlanetExplorationInfo
{
    std::string Id;    // the exploration's PlanetExplorationId in PlanetExplorationTable
    std::string PlanetId;
    Ticks StartTime = 0;
    int ExplorationTime = 0;    // minutes
    int AdCount = 0;            // how many more rewarded ads the player can watch to shorten the exploration

    Ticks EndTime() const { return StartTime + ExplorationTime * TicksPerMinute; }

    FIELDS(Id, PlanetId, StartTime, ExplorationTime, AdCount)
};

class PlanetExplorationTable : public Table<PlanetExplorationTable, PlanetExplorationInfo>
{
public:
    static constexpr int OfferCount = 3;    // number of explorations that each planet offers

    PlanetExplorationTable() : Table("res_data_1025.txt") {}

    const std::vector<PlanetExplorationInfo>& PlanetExplorationTableList() const { return Rows(); }

    const PlanetExplorationInfo& GetPlanetExplorationInfo(const std::string& id) const { return Find(id); }

    // Returns three random explorations of a planet, or all of them if there are fewer. If possible, one of the three is easy and needs an
    // animal that the player owns. During the tutorial, returns the first three rows of the table.
    std::vector<PlanetExplorationInfo> GetRandomPlanetExplorationInfoList(const std::string& planetId) const;
};
