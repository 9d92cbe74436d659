#pragma once

#include "engine/Std.h"

// A small file in the player's profile that lists errors, for customer support. Errors are written to it even if the log is switched off.
class ErrorFile
{
public:
    static void Begin(const std::filesystem::path& file);    // call this whenever the game starts; with an empty path, nothing is written
    static void Tag(std::string tag);         // adds a text, such as the player's id, above the next error; unlike errors, it isn't masked
    static void Add(std::string_view msg);    // writes an error, unless this run has already written it; masks words that may be secrets
};
