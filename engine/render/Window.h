#pragma once

#include "engine/Std.h"

// The game's window: portrait and resizable on a computer, full screen on a phone.
class Window
{
public:
    // Runs the game in a window, beginning with `scene`, until the player closes the window or the game quits.
    // Returns the program's exit code. `profile` is the folder with the player's data.
    //
    // `rehearsal` is a scene with one of each kind of thing that the game draws. It is rendered first, while the window is still empty,
    // because graphics drivers take up to 0.1 s for the first draw call of each kind. Later in the game, that would be a visible hitch.
    static int Play(const std::filesystem::path& profile, std::string_view rehearsal, std::string_view scene);
};
