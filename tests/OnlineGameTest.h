#pragma once

#include "engine/layout/Scenes.h"
#include "game/GameTest.h"
#include "tests/LoopbackServer.h"

// A base class that starts the local server. It must be the first base class, because the game needs the server when it starts.
struct ServerFirst
{
    LoopbackServer server;
};

// A fixture that runs the whole game against a local server, over real HTTPS.
class OnlineGameTest : protected ServerFirst, public GameTest
{
protected:
    void WaitForGarden()
    {
        WaitUntil([] { return Scenes::Current() == "scStars"; }, 120);
    }
};
