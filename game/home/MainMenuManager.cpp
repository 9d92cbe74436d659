#include "game/home/MainMenuManager.h"

#include "game/startup/GameMaster.h"
#include "game/ui/PopupManager.h"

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
    IsMainMenuSetting = true;
}

void MainMenuManager::OnAreaButtonClick()
{
    SoundManager::PlayButton();
}

void MainMenuManager::OnSettingButtonClick()
{
    SoundManager::PlayButton();
}
