#pragma once

#include "game/core/SaveUserInfo.h"

// How records of older games are brought up to date, a step for each version of the record.
class SaveUpgrades
{
public:
    static int Count();

    // Runs the steps that the record hasn't passed yet. They may look at the text that it was read from.
    static void Run(SaveUserInfo& info, const std::string& jsonString);

    // What no honest record holds is put right: numbers that are none, levels and counts beyond their range.
    static void Repair(SaveUserInfo& info);
};
