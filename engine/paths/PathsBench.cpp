#include "engine/base/Content.h"
#include "engine/base/Random.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/paths/PathAgent.h"
#include "engine/paths/Paths.h"
#include "engine/render/Model.h"
#include "engine/render/Models.h"

#include <benchmark/benchmark.h>

// Benchmarks on a hilly island that is as large as the game's, with 250 obstacles.

namespace
{
constexpr int Across = 180;    // squares along each side of the island; each is half a unit wide

void AddObstacle(Object* object)
{
    auto* obstacle = new PathObstacle;
    obstacle->size = Vector3(1);
    object->Add(obstacle);
}

void MakeIsland()
{
    ModelData island;
    for (int z = 0; z <= Across; ++z)
        for (int x = 0; x <= Across; ++x)
            island.Vertices.emplace_back().Position = {x / 2.0f - 45, std::sin(x / 9.0f) * std::cos(z / 13.0f) * 0.4f, z / 2.0f - 45};
    for (int z = 0; z < Across; ++z)
        for (int x = 0; x < Across; ++x)
        {
            const uint32_t corner = z * (Across + 1) + x, behind = corner + Across + 1;
            for (const uint32_t index : {corner, behind, behind + 1, corner, behind + 1, corner + 1})
                island.Indices.push_back(index);
        }
    std::string bytes;
    WriteBinary(bytes, island);
    Content::Provide("models/BenchIsland.model", bytes);
    Object* ground = World::Create("island");
    ground->AddComponent<Model>()->SetModel("BenchIsland");
    ground->AddComponent<PathGround>();

    Random::Seed(1);
    for (int index = 0; index < 250; ++index)
    {
        Object* object = World::Create("obstacle");
        object->SetLocalPosition({Random::Range(-40.0, 40.0), 0, Random::Range(-40.0, 40.0)});
        AddObstacle(object);
    }
}

void Clear()
{
    World::Reset();
    ResetOnRestartBase::ResetAll();
    Models::Forget();
}

void BuildPaths(benchmark::State& state)
{
    for ([[maybe_unused]] auto _ : state)
    {
        state.PauseTiming();
        MakeIsland();
        state.ResumeTiming();
        Paths::Nearest({0, 0, 0});
        state.PauseTiming();
        Clear();
        state.ResumeTiming();
    }
    state.counters["atMost"] = 150;
}

void ChangeObstacle(benchmark::State& state)
{
    MakeIsland();
    Paths::Nearest({0, 0, 0});
    for ([[maybe_unused]] auto _ : state)
    {
        Object* obstacle = World::Create("new");
        obstacle->SetLocalPosition({8, 0, 8});
        AddObstacle(obstacle);
        World::Frame(1 / 30.0);
        World::Destroy(obstacle);
        World::Frame(1 / 30.0);
    }
    Clear();
    state.counters["atMost"] = 10;
}

void Walk(benchmark::State& state)
{
    MakeIsland();
    std::vector<PathAgent*> agents;
    for (int index = 0; index < 60; ++index)
    {
        agents.push_back(World::Create("agent")->AddComponent<PathAgent>());
        agents.back()->Teleport(Paths::Nearest({Random::Range(-40.0, 40.0), 0, Random::Range(-40.0, 40.0)}, Paths::Places::Walkable));
    }
    for ([[maybe_unused]] auto _ : state)
    {
        for (PathAgent* agent : agents)
            if (agent->HasArrived())
                agent->GoTo({Random::Range(-40.0, 40.0), 0, Random::Range(-40.0, 40.0)});
        World::Frame(1 / 30.0);
    }
    Clear();
    state.counters["atMost"] = 2;
}

const bool isRegistered = []
{
    benchmark::RegisterBenchmark("build the navigation mesh of an island", BuildPaths);
    benchmark::RegisterBenchmark("add and remove an obstacle", ChangeObstacle);
    benchmark::RegisterBenchmark("move 60 agents for a frame", Walk);
    return true;
}();
}
