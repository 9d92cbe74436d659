#pragma once

#include "engine/Std.h"

// What an installation may choose differently: addresses, the server's host, keys. One "name = value" a line in content/settings/game.settings;
// a file "game.settings" in the player's profile goes before it.
class Settings
{
public:
    static std::string Get(std::string_view name);                // empty for an unknown one
    static void Set(std::string_view name, std::string value);    // goes before both: for tests and the command line
    static void Read(std::string_view text);                      // a text of such lines: the profile's, when a run begins
};
