#pragma once

#include "engine/Std.h"

#include <SDL_rect.h>

struct SDL_Window;

// Where the player has the window, and how large: it opens there again. At first it stands in the middle, upright like a phone.
class WindowPlacement
{
public:
    explicit WindowPlacement(const std::filesystem::path& profile) : _file(profile / "window") {}    // preferences open later

    SDL_Window* Open(const char* title, uint32_t flags);
    void Keep(SDL_Window* window);

private:
    std::filesystem::path _file;
    std::string _kept;
    SDL_Rect _place{};    // the corner of its frame and the size of its picture, while it isn't maximised
    bool _isMaximised = false;
};
