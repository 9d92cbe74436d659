#include "game/devtools/Workshop.h"

#include "engine/app/App.h"
#include "game/core/GameData.h"
#include "game/core/PPManager.h"
#include "game/devtools/GrownGarden.h"
#include "game/devtools/PopupLog.h"
#include "game/devtools/PopupWorkshop.h"
#include "game/tables/Tables.h"
#include "game/ui/HudEntry.h"
#include "game/ui/PopupManager.h"
#include "game/ui/StartupPopup.h"

namespace
{
std::vector<Workshop::Tool>& AllTools()
{
    static std::vector<Workshop::Tool> tools;
    return tools;
}

// Stores a save with everything unlocked. Also marks the consents as given and the introduction as seen.
void FillProfile(const std::filesystem::path& profile)
{
    App::Start(profile);
    Tables::Initialize();
    auto& data = *World::Create("GameData")->AddComponent<GameData>();
    data.SaveUserInfo = GameData::GetDefaultSaveUserInfo();
    GrowGarden();
    PPManager::SaveSaveUserInfo(data.SaveUserInfo);
    PPManager::SetEULAState(true);
    PPManager::SetAgreeGDPR(true);
    PPManager::SetFirstRun(false);
    App::Quit();
    App::Frame(0);
}
}

bool Workshop::Add(Tool tool)
{
    const auto next = std::ranges::find_if(AllTools(), [&](const Tool& other) { return other.name > tool.name; });
    AllTools().insert(next, std::move(tool));
    return true;
}

std::vector<Workshop::Tool> Workshop::Tools(Page page)
{
    std::vector<Tool> tools;
    std::ranges::copy_if(AllTools(), std::back_inserter(tools), [page](const Tool& tool) { return tool.page == page; });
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

std::filesystem::path Workshop::DefaultProfile()
{
    return App::DefaultProfile() / "workshop";
}

void Workshop::Open(const std::filesystem::path& profile)
{
    PopupLog::KeepLines();
    StartupPopup::areWelcome = false;
    HudEntry::Add({.zone = HudZone::Workshop,
                   .name = "workshopButton",
                   .icon = "icon_workshop",
                   .onClick = PopupManager::ShowByButton<PopupWorkshop>});
    if (!std::filesystem::exists(profile) || std::filesystem::is_empty(profile))
        FillProfile(profile);
}
