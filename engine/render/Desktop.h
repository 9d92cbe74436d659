#pragma once

#include "engine/Std.h"

union SDL_Event;
struct SDL_Window;

// Window functions that SDL lacks, for X11 desktops.
class Desktop
{
public:
    // Brings the window to the front after the player has clicked a notification. SDL_RaiseWindow isn't enough: its request contains the
    // time when the player last used this window. The player has clicked elsewhere since then, so GNOME, KDE and other desktops ignore the
    // request.
    static void BringForward(SDL_Window* window);

    // Takes an SDL_SYSWMEVENT. Returns true if the event reports that the window has become visible, false if the window has been hidden,
    // and nullopt for any other event. SDL's own events don't suffice: GNOME keeps windows on other workspaces mapped, so SDL considers
    // them visible.
    static std::optional<bool> ShowsWindow(const SDL_Event& event);
};
