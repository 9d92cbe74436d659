#pragma once

#include "engine/Std.h"

union SDL_Event;
struct SDL_Window;

// What a window and its desktop tell each other beyond SDL.
class Desktop
{
public:
    // The player has asked for it, in another window: SDL's own call tells when they last touched this one, and some desktops, GNOME and KDE among
    // them, refuse whoever seems to come uncalled.
    static void BringForward(SDL_Window* window);

    // When the event, an SDL_SYSWMEVENT, tells that. GNOME keeps a window that lies on another workspace as if it were seen, and SDL believes it.
    static std::optional<bool> ShowsWindow(const SDL_Event& event);
};
