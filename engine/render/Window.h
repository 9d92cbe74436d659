#pragma once

#include "engine/Std.h"

// The window that the game is played in: portrait, as large as the player wants it, or all of a phone's screen.
class Window
{
public:
    // Plays until the player closes it or the game quits; returns what the program should. The rehearsal is a scene with one of each kind of thing.
    // It is drawn before anybody looks: a machine takes up to a tenth of a second to learn how to draw another kind.
    static int Play(const std::filesystem::path& profile, std::string_view rehearsal, std::string_view scene);
};
