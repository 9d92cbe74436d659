#include "engine/render/WindowPlacement.h"

#include "engine/base/Format.h"

#include <SDL.h>
#include <fstream>

namespace
{
// Without the desktop's panels. Some desktops tell that of the first screen only.
SDL_Rect FreeScreen(int display)
{
    SDL_Rect screen{};
    SDL_GetDisplayUsableBounds(display, &screen);
    if (SDL_RectEmpty(&screen))
        SDL_GetDisplayBounds(display, &screen);
    return screen;
}

SDL_Rect FirstPlace()
{
    const SDL_Rect screen = FreeScreen(0);
    const int height = std::min(screen.h * 9 / 10, 1920), width = height * 9 / 16;
    return {screen.x + (screen.w - width) / 2, screen.y + (screen.h - height) / 2, width, height};
}

// What isn't all on the screen comes back there, with room for its frame.
void Return(int& start, int length, int screenStart, int screenLength)
{
    const int farthest = std::max(screenLength - length * 10 / 9, 0);
    if (start < screenStart || start + length > screenStart + screenLength)
        start = screenStart + std::clamp(start - screenStart, 0, farthest);
}

// What is too large keeps its shape: upright on a large screen, it is upright on a small one.
void FitOnScreen(SDL_Rect& place, int display)
{
    const SDL_Rect screen = FreeScreen(display);
    Return(place.x, place.w, screen.x, screen.w);
    Return(place.y, place.h, screen.y, screen.h);
    if (place.w > screen.w || place.h > screen.h)
    {
        const double share = 0.9 * std::min(1.0 * screen.w / place.w, 1.0 * screen.h / place.h);
        place.w = static_cast<int>(place.w * share);
        place.h = static_cast<int>(place.h * share);
    }
}
}

SDL_Window* WindowPlacement::Open(const char* title, uint32_t flags)
{
    std::ifstream file(_file);
    if (file >> _place.x >> _place.y >> _place.w >> _place.h >> _isMaximised)
        FitOnScreen(_place, SDL_GetRectDisplayIndex(&_place));    // the one it was on may be gone, or smaller now
    else
        _place = FirstPlace();

    // Wayland may end a window that begins maximised: SDL draws its first picture in the other size.
    const bool isWayland = SDL_GetCurrentVideoDriver() == std::string_view("wayland");
    SDL_Window* window =
        SDL_CreateWindow(title, _place.x, _place.y, _place.w, _place.h, flags | (_isMaximised && !isWayland ? SDL_WINDOW_MAXIMIZED : 0));
    if (window && _isMaximised)
        SDL_MaximizeWindow(window);
    return window;
}

void WindowPlacement::Keep(SDL_Window* window)
{
    const uint32_t flags = SDL_GetWindowFlags(window);
    if (flags & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED))
        return;

    SDL_Rect picture{};
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowPosition(window, &picture.x, &picture.y);
    SDL_GetWindowSize(window, &picture.w, &picture.h);
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);

    // SDL forgets that a window is maximised once it has been minimised, and doesn't hear of a desktop's full screen.
    const int display = SDL_GetWindowDisplayIndex(window);
    const SDL_Rect screen = FreeScreen(display);
    const bool isFilling = left + picture.w + right >= screen.w && top + picture.h + bottom >= screen.h;
    _isMaximised = isFilling || flags & SDL_WINDOW_MAXIMIZED;
    if (_isMaximised)
        FitOnScreen(_place, display);    // it is to open on this one
    else
        _place = {picture.x - left, picture.y - top, picture.w, picture.h};

    const std::string now = Format("{0} {1} {2} {3} {4}", _place.x, _place.y, _place.w, _place.h, static_cast<int>(_isMaximised));
    if (now != std::exchange(_kept, now))
        std::ofstream(_file) << now;
}
