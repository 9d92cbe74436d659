#pragma once

#include "game/core/SaveUserInfo.h"

// Corrects the state of the tutorials in the save.
class TutorialState
{
public:
    // Called when the main scene starts. The main tutorial continues where the player left off. The shop and costume tutorials are part of
    // it, so once it is over, they count as completed. An interrupted planet exploration tutorial always counts as completed.
    //
    // `isFirstRun` is true when the game runs on this device for the first time. If the save already has progress, it comes from another
    // device, so the main tutorial counts as completed, too. The changes are stored the next time the game saves.
    static void Repair(bool isFirstRun);
};
