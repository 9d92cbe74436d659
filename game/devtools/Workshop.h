#pragma once

#include "engine/Std.h"

// The developer tools. "./play --workshop" starts the game with a save that is separate from the player's, and adds a spanner button, which
// opens the tool list. Each tool registers itself in its own .cpp:
//
//     static const bool isRegistered = Workshop::Add({.name = "Viewer", .open = PopupManager::ShowByButton<ViewerUIView>});
class Workshop
{
public:
    // The two pages of the tool list.
    enum class Page
    {
        Tools,    // the developer tools
        Unused    // features that the game doesn't use; they can only be opened from this page
    };

    struct Tool
    {
        Page page = Page::Tools;
        std::string name;
        std::function<void()> open;
        bool isInGarden = false;    // the tool shows something on the island, so the list closes first
    };

    static bool Add(Tool tool);
    static std::vector<Tool> Tools(Page page);    // sorted by name
    static bool Use(std::string_view name);       // opens a tool; returns false if there is no tool with this name

    // Adds the spanner button. If the profile is new, gives it a save with everything unlocked.
    static void Open(const std::filesystem::path& profile);
    static std::filesystem::path DefaultProfile();    // the folder of the workshop's own save, which is separate from the player's
};
