#pragma once

#include "engine/base/Random.h"
#include "engine/base/ResetOnRestart.h"
#include "game/GameTest.h"
#include "game/core/GameData.h"
#include "game/tables/Tables.h"

// Base class for tests of the rules. It loads the tables and creates an empty save, but no scene.
class RulesTest : public testing::Test, protected ErrorWatch
{
protected:
    RulesTest()
    {
        Random::Seed(3);
        Tables::Initialize();
        World::Create("GameData")->AddComponent<GameData>();
    }

    ~RulesTest() override
    {
        World::Reset();
        ResetOnRestartBase::ResetAll();
    }
};
