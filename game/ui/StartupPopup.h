#pragma once

#include "engine/base/Clock.h"
#include "engine/tasks/Task.h"

class Popup;

// A popup that opens when the player arrives on the island, or when a new day begins while they are there. If several popups are due, they
// open one after the other. A feature adds its popup in its own .cpp:
//
//     static const bool isOffered = StartupPopup::Add({.order = 3, .isDue = DailyRewards::CheckNewDay,
//                                                     .show = [] { return PopupManager::instance->ShowPopup<PopupAttend>(); }});
struct StartupPopup
{
    int order = 0;    // popups with smaller numbers open first
    std::function<bool()> isDue;
    std::function<Popup*()> show;    // opens the popup

    // Set this for popups that contain no reward, and only tell the player that something has begun, such as an event. `since` returns when
    // it began. The popup then opens only once, and never on the player's first day. `name` identifies the popup in the preferences, which
    // store when it was last shown.
    struct News
    {
        std::string name;
        std::function<Ticks()> since;
    } news;

    static inline bool areWelcome = true;    // tests and tools set this to false to suppress the popups

    static bool Add(StartupPopup offer);
    static Task ShowAll();
    static Task ShowUntil(int lastOrder);    // shows only the popups whose `order` is at most `lastOrder`

private:
    bool IsToShow() const;
    static Task ShowIfDue(const StartupPopup* offer);
};
