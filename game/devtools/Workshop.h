#pragma once

#include "engine/Std.h"

// The workshop behind the counter: "./play --workshop" opens the garden with a spanner in its corner, on a profile of its own. Behind the
// spanner lies a board with a button for each tool. A tool adds itself from its own file:
//
//     static const bool isOnBoard = Workshop::Add({.name = "Viewer", .open = PopupManager::ShowByButton<ViewerUIView>});
class Workshop
{
public:
    enum class Page
    {
        Tools,
        Unused    // what stands in the game's plans and no way in the game opens
    };

    struct Tool
    {
        Page page = Page::Tools;
        std::string name;
        std::function<void()> open;
        bool isInGarden = false;    // the board makes way for it
    };

    static bool Add(Tool tool);
    static std::vector<Tool> Tools(Page page);    // by their names
    static bool Use(std::string_view name);       // false when there is none

    // Hangs up the spanner, and fills a new profile with a garden in which all is open.
    static void Open(const std::filesystem::path& profile);
    static std::filesystem::path DefaultProfile();
};
