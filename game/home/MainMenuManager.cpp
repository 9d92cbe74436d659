#include "game/home/MainMenuManager.h"

#include "game/startup/GameMaster.h"
#include "game/ui/PopupManager.h"
#include "game/world/AreaBillboardUI.h"
#include "game/world/PopupAreaManager.h"

LAYOUT(MainMenuManager, OnAreaButtonClick, OnSettingButtonClick);

Ref<MainMenuManager> MainMenuManager::instance;

void MainMenuManager::OnCreate()
{
    GameMaster::Ensure();
    if (!instance)
        instance = this;
}

void MainMenuManager::OnStart()
{
    PopupManager::instance->WhenBackWithoutPopup(this, [] { PopupManager::instance->AskToQuit(); });
    AreaPrevBillboardUI::Refresh();
    IsMainMenuSetting = true;
}

void MainMenuManager::OnAreaButtonClick()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupAreaManager>(nullptr);
}

void MainMenuManager::OnSettingButtonClick()
{
    SoundManager::PlayButton();
}
