#pragma once

#include "game/core/SaveUserInfo.h"

// What the main scene puts right in the player's record before it shows itself. It reaches storage with the next save.
class TutorialState
{
public:
    static void Repair(bool isFirstRun);    // the first evening goes on where one stopped; what came later counts as done
};
