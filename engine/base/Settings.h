#pragma once

#include "engine/Std.h"

// Settings that can differ between installations, such as web addresses, or the server's host and keys. The defaults are in
// content/settings/game.settings, with one "name = value" per line. A file named game.settings in the player's profile can override them.
class Settings
{
public:
    static std::string Get(std::string_view name);                // returns an empty string if there is no such setting
    static void Set(std::string_view name, std::string value);    // overrides the settings files; for tests and the command line

    // Reads the text of the profile's game.settings file, and forgets the settings of any earlier profile. App::Start calls this function.
    static void Read(std::string_view text);
};
