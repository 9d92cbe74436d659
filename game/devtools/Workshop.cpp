#include "game/devtools/Workshop.h"

#include "engine/app/App.h"
#include "game/devtools/PopupLog.h"
#include "game/devtools/PopupWorkshop.h"
#include "game/devtools/SaveCommand.h"
#include "game/sky/ConstellationManager.h"
#include "game/ui/HudEntry.h"
#include "game/ui/PopupManager.h"
#include "game/ui/StartOffer.h"

#include <sstream>

namespace
{
std::vector<Workshop::Tool>& AllTools()
{
    static std::vector<Workshop::Tool> tools;
    return tools;
}

std::string AllFigures()
{
    std::string list;
    for (const auto& [name, value] : NamesOf(ConstellationIdType::None).All())
        if (value > 0)
            list += (list.empty() ? "[" : ",") + (R"({"Id":")" + std::string(name) + R"(","IsOpen":true,"Level":1,"LabCount":20})");
    return list + "]";
}
}

bool Workshop::Add(Tool tool)
{
    const auto later = std::ranges::find_if(AllTools(), [&](const Tool& other) { return other.name > tool.name; });
    AllTools().insert(later, std::move(tool));
    return true;
}

std::vector<Workshop::Tool> Workshop::Tools(Shelf shelf)
{
    std::vector<Tool> tools;
    std::ranges::copy_if(AllTools(), std::back_inserter(tools), [shelf](const Tool& tool) { return tool.shelf == shelf; });
    return tools;
}

bool Workshop::Use(std::string_view name)
{
    const auto tool = std::ranges::find(AllTools(), name, &Tool::name);
    if (tool == AllTools().end())
        return false;
    tool->open();
    return true;
}

std::filesystem::path Workshop::OwnProfile()
{
    return App::OwnProfile() / "workshop";
}

void Workshop::Open(const std::filesystem::path& profile)
{
    PopupLog::KeepLines();
    StartOffer::areWelcome = false;
    HudEntry::Add({.zone = HudZone::Workshop,
                   .name = "workshopButton",
                   .icon = "icon_workshop",
                   .onClick = PopupManager::ShowByButton<PopupWorkshop>});
    if (std::filesystem::exists(profile) && !std::filesystem::is_empty(profile))
        return;

    const std::string figures = "GotConstellationList=" + AllFigures();
    std::ostringstream unread;
    SaveCommand(
        profile,
        std::vector<std::string_view>{"new", "Heart=1e12", "Star=1e12", "Cash=10000", "IsTutorial=false", "TutorialStep=TutorialComplete",
                                      "IsMoonAge=false", "IsShopTutorial=false", "IsExplorationTutorial=false", figures},
        unread);
}
