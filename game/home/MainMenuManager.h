#pragma once

#include "game/home/HomeBuffs.h"
#include "game/home/HomeLooks.h"
#include "game/home/HomeRewards.h"
#include "game/home/HomeSeasons.h"
#include "game/tables/MissionTable.h"

// The hub of the main scene: through it features give rewards, read buffs, report what the player has done and open the menus.
class MainMenuManager : public Component, public HomeBuffs, public HomeRewards, public HomeLooks, public HomeSeasons
{
public:
    static Ref<MainMenuManager> instance;

    bool IsMainMenuSetting = false;    // the scene is set up
    bool IsCameraMode = false;
    bool IsQuickAreaLevelUp = false;
    bool IsQuickHumanLevelUp = false;

    float StartMainCamPosZ = 0;    // where the main camera began: billboards measure by it

    // Everything to read in the world, for photos and cinematics
    void HideBillboardUI();
    void ShowBillboardUI();

    // The menus slide out of sight for cinematics; the button that skips one comes instead.
    void ShowTopMenu(bool isShown);
    void ShowBottomMenu(bool isShown);
    void ShowCinematicSkip(bool isShown);

    // What the player has done, for missions and achievements. Nobody counts it yet.
    void CheckMission(MissionType, const std::string&, const std::string&, int) {}

    void CheckAchieve(AchieveType, int) {}

    // Marks at buttons that come with their features
    void CheckConstellationNoticeTicker() {}

    void ShowStatisticsButton() {}

    // The quick menu lies in place of the bottom menu: what one does often, without opening a list.
    void OnShowQuickMenuButtonClick();
    void OnCloseQuickMenuButtonClick();
    void CloseQuickMenu();

    // Menu buttons
    void OnAreaButtonClick();
    void OnSettingButtonClick();

protected:
    void OnCreate() override;
    void OnStart() override;
};
