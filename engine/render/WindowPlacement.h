#pragma once

#include "engine/Std.h"

#include <SDL_rect.h>

struct SDL_Window;

// The window's position and size, which are saved for the next time the game starts.
class WindowPlacement
{
public:
    // The placement has a file of its own, because the window opens before the preferences are loaded.
    explicit WindowPlacement(const std::filesystem::path& profile) : _file(profile / "window") {}

    // Opens the window where it was last time. The first time, opens a portrait window in the middle of the screen.
    // `flags` are SDL_WindowFlags. Returns nullptr if SDL can't create the window.
    SDL_Window* Open(const char* title, uint32_t flags);
    void Save(SDL_Window* window);    // writes the file only if the placement has changed

private:
    std::filesystem::path _file;
    std::string _saved;    // what Save last wrote to the file
    SDL_Rect _place{};     // where the window is when it isn't maximised: position of its frame, and size of its contents
    bool _isMaximised = false;
};
