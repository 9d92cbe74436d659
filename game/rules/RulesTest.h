#pragma once

#include "engine/base/Random.h"
#include "engine/base/ResetOnRestart.h"
#include "game/GameTest.h"
#include "game/core/GameData.h"
#include "game/tables/Tables.h"

// The tables and a record without anything in it: all that the game's rules need.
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
