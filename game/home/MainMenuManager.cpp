#include "game/home/MainMenuManager.h"

#include "engine/picture/Camera.h"
#include "game/core/GameData.h"
#include "game/core/PPManager.h"
#include "game/home/HomeStart.h"
#include "game/startup/GameMaster.h"
#include "game/startup/ServicePopups.h"
#include "game/ui/PopupManager.h"
#include "game/world/AreaBillboardUI.h"
#include "game/world/PopupAreaManager.h"

LAYOUT(MainMenuManager, topAnchor, bottomAnchor, cinematicSkipObj, humanSkillPivot, bottonButtonGrid, OnShowQuickMenuButtonClick,
       OnCloseQuickMenuButtonClick, OnAreaButtonClick, OnSettingButtonClick);

Ref<MainMenuManager> MainMenuManager::instance;

namespace
{
// Out over the side that it is held at, or back
void Slide(const Ref<Anchor>& anchor, float way)
{
    Tween::Change(anchor, &Anchor::relativeOffset, Vector2(0, way * 0.3f), 0.5).Ease(Easing::InOutQuad);
}
}

void MainMenuManager::OnCreate()
{
    GameMaster::Ensure();
    if (!instance)
        instance = this;
}

void MainMenuManager::OnStart()
{
    PopupManager::instance->WhenBackWithoutPopup(this,
                                                 [this]
                                                 {
                                                     if (humanSkillPivot->IsActive())
                                                         OnCloseQuickMenuButtonClick();
                                                     else
                                                         PopupManager::instance->AskToQuit();
                                                 });
    if (const Camera* camera = Camera::Main())
        StartMainCamPosZ = camera->Owner()->Position().z;
    SaveUserInfo& save = GameData::instance->SaveUserInfo;
    HomeStart::RepairTutorials(save, PPManager::IsAppFirstRun());
    HomeStart::PrepareEvents(save);
    HomeStart::ReportCurrentMission(save);
    PPManager::SetIsAppFirstRun(false);
    AreaPrevBillboardUI::Refresh();
    IsMainMenuSetting = true;
}

void MainMenuManager::HideBillboardUI()
{
    IsCameraMode = true;
    BillboardUI::ShowAll(false);
}

void MainMenuManager::ShowBillboardUI()
{
    IsCameraMode = false;
    BillboardUI::ShowAll(true);
}

void MainMenuManager::OnShowQuickMenuButtonClick()
{
    SoundManager::PlayButton();
    bottonButtonGrid->SetActive(false);
    humanSkillPivot->SetActive(true);
}

void MainMenuManager::OnCloseQuickMenuButtonClick()
{
    SoundManager::PlayButton();
    CloseQuickMenu();
}

void MainMenuManager::CloseQuickMenu()
{
    bottonButtonGrid->SetActive(true);
    humanSkillPivot->SetActive(false);
}

void MainMenuManager::ShowTopMenu(bool isShown)
{
    Slide(topAnchor, isShown ? 0 : 1);
}

void MainMenuManager::ShowBottomMenu(bool isShown)
{
    Slide(bottomAnchor, isShown ? 0 : -1);
}

void MainMenuManager::ShowCinematicSkip(bool isShown)
{
    cinematicSkipObj->SetActive(isShown);
}

void MainMenuManager::OnAreaButtonClick()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupAreaManager>(nullptr);
}

void MainMenuManager::OnSettingButtonClick()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupLanguage>(nullptr);
}
