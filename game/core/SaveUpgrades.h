#pragma once

#include "game/core/SaveUserInfo.h"

// Upgrades saves from older versions of the game. Each version of the save's format has its own step.
class SaveUpgrades
{
public:
    static int Count();    // the number of steps, which is also the current version of the format

    // Runs the steps that haven't been applied to the save yet. `jsonString` is the text that the save was read from.
    static void Run(SaveUserInfo& info, const std::string& jsonString);

    // Corrects values that normal play can't produce, such as negative levels, and adds dates and ids that older versions didn't store.
    // Called after Run(), for every save that is read.
    static void Repair(SaveUserInfo& info);
};
