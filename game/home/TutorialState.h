#pragma once

#include "game/core/SaveUserInfo.h"

// Corrects the state of the tutorials in the save.
class TutorialState
{
public:
    // Called when the main scene starts. Marks tutorials as completed in these cases:
    //
    //     main                  `isFirstRun` is true, but the save has progress, so it comes from another device
    //     shop and costume      the main tutorial, to which they belong, is completed
    //     planet exploration    the tutorial was interrupted
    //
    // `isFirstRun` is true when the game runs on this device for the first time. The changes are stored the next time the game saves.
    static void Repair(bool isFirstRun);
};
