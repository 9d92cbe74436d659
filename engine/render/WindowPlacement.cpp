#include "engine/render/WindowPlacement.h"

#include "engine/base/Format.h"

#include <SDL.h>
#include <fstream>

namespace
{
// Returns the area of a display without the desktop's panels. On some desktops, this works only for the first display; the area of any
// other display then includes the panels.
SDL_Rect UsableBounds(int display)
{
    SDL_Rect screen{};
    SDL_GetDisplayUsableBounds(display, &screen);
    if (SDL_RectEmpty(&screen))
        SDL_GetDisplayBounds(display, &screen);
    return screen;
}

SDL_Rect FirstPlace()
{
    const SDL_Rect screen = UsableBounds(0);
    const int height = std::min(screen.h * 9 / 10, 1920), width = height * 9 / 16;
    return {screen.x + (screen.w - width) / 2, screen.y + (screen.h - height) / 2, width, height};
}

// Moves a window back onto the screen, along one axis, if it is partly outside. Leaves some room for its frame.
void MoveInside(int& start, int length, int screenStart, int screenLength)
{
    const int farthest = std::max(screenLength - length * 10 / 9, 0);
    if (start < screenStart || start + length > screenStart + screenLength)
        start = screenStart + std::clamp(start - screenStart, 0, farthest);
}

// Moves a window onto this display. If the window is too large, shrinks it without changing its proportions, so that it stays portrait.
void FitOnScreen(SDL_Rect& place, int display)
{
    const SDL_Rect screen = UsableBounds(display);
    MoveInside(place.x, place.w, screen.x, screen.w);
    MoveInside(place.y, place.h, screen.y, screen.h);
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
        FitOnScreen(_place, SDL_GetRectDisplayIndex(&_place));    // the display may have been removed, or may be smaller than last time
    else
        _place = FirstPlace();

    // On Wayland, the window is maximised only after it has been created. Otherwise, SDL would draw the first frame at the normal size, and
    // the desktop might close the window because of that.
    const bool isWayland = SDL_GetCurrentVideoDriver() == std::string_view("wayland");
    SDL_Window* window =
        SDL_CreateWindow(title, _place.x, _place.y, _place.w, _place.h, flags | (_isMaximised && !isWayland ? SDL_WINDOW_MAXIMIZED : 0));
    if (window && _isMaximised)
        SDL_MaximizeWindow(window);
    return window;
}

void WindowPlacement::Save(SDL_Window* window)
{
    const uint32_t flags = SDL_GetWindowFlags(window);
    if (flags & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED))
        return;

    SDL_Rect contents{};    // the window without its frame
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowPosition(window, &contents.x, &contents.y);
    SDL_GetWindowSize(window, &contents.w, &contents.h);
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);

    // SDL's flag for maximised windows isn't enough: SDL clears it when the window is minimised, and doesn't set it in a desktop's
    // full-screen mode. Therefore, every window that fills the screen counts as maximised.
    const int display = SDL_GetWindowDisplayIndex(window);
    const SDL_Rect screen = UsableBounds(display);
    const bool isFilling = left + contents.w + right >= screen.w && top + contents.h + bottom >= screen.h;
    _isMaximised = isFilling || flags & SDL_WINDOW_MAXIMIZED;
    if (_isMaximised)
        FitOnScreen(_place, display);    // moves the saved position to this display, where the window will open next time
    else
        _place = {contents.x - left, contents.y - top, contents.w, contents.h};

    const std::string now = Format("{0} {1} {2} {3} {4}", _place.x, _place.y, _place.w, _place.h, static_cast<int>(_isMaximised));
    if (now != std::exchange(_saved, now))
        std::ofstream(_file) << now;
}
