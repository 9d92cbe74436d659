#pragma once

#include "engine/Std.h"

// What went wrong in a player's game, for whoever is asked for help: a small file of the profile, written whether the log is on or not.
class ErrorFile
{
public:
    static void Begin(const std::filesystem::path& file);    // a new run; without a file nothing is kept
    static void Tag(std::string tag);                        // stands before the errors that follow, as it is: who plays
    static void Add(std::string_view msg);                   // once a run; what may be a secret is left out
};
