#pragma once

#include "engine/layout/Scenes.h"
#include "game/GameTest.h"
#include "tests/LoopbackServer.h"

struct ServerFirst
{
    LoopbackServer server;
};

// The whole game, with a server that it reaches through the real wire.
class OnlineGameTest : protected ServerFirst, public GameTest
{
protected:
    void WaitForGarden()
    {
        WaitUntil([] { return Scenes::Current() == "scStars"; }, 120);
    }
};
