#pragma once

#include "game/core/SaveUserInfo.h"

// What the main scene puts right in the player's record before it shows itself. It reaches storage with the next save.
class HomeStart
{
public:
    // A tutorial that was interrupted goes on where it can, or counts as done.
    static void RepairTutorials(SaveUserInfo& save, bool isFirstRun);
};
