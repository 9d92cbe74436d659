#include "game/home/HomeStart.h"

#include "game/home/MainMenuManager.h"
#include "game/services/MyAnalytics.h"

void HomeStart::RepairTutorials(SaveUserInfo& save, bool isFirstRun)
{
    const bool isFresh = save.IsTutorial && isFirstRun && save.TutorialStep == TutorialStep::HumanHeartTouch;
    if (!isFresh)
    {
        save.IsBookOpen = true;
        save.IsCostumeTutorial = false;
        const bool isEarly = save.IsTutorial && !isFirstRun && save.TutorialStep <= TutorialStep::MissionPhotoMenuTouch;
        if (!isEarly || save.ShopTutorialStep != ShopTutorialStep::ShopMenuTouch)
            save.IsShopTutorial = false;
    }

    if (save.IsTutorial && !isFresh)
    {
        save.TutorialStep = isFirstRun || save.TutorialStep >= TutorialStep::MissionSkill ? TutorialStep::TutorialComplete
                            : save.TutorialStep <= TutorialStep::MissionPhotoMenuTouch    ? TutorialStep::MissionPhotoMenuTouch
                            : save.TutorialStep <= TutorialStep::MissionShowHeartAd       ? TutorialStep::MissionShowHeartAd
                                                                                          : TutorialStep::MissionQuickMenuTouch;
        save.IsTutorial = save.TutorialStep != TutorialStep::TutorialComplete;
        if (!save.IsTutorial)
            MyAnalytics::Event("f_tutor_done");
    }

    if (save.IsExplorationTutorial && save.ExplorationTutorialStep != ExplorationTutorialStep::ExplorationReady)
    {
        save.ExplorationTutorialStep = ExplorationTutorialStep::ExplorationTutorialComplete;
        save.IsExplorationTutorial = false;
    }
    if (save.IsMakingTutorial)
    {
        save.MakingTutorialStep = MakingTutorialStep::MakingTutorialComplete;
        save.IsMakingTutorial = false;
    }
    if (save.IsCostumeTutorial && save.CostumeTutorialStep != CostumeTutorialStep::CostumeAreaMenuTouch)
    {
        save.CostumeTutorialStep = CostumeTutorialStep::CostumeTutorialComplete;
        save.IsCostumeTutorial = false;
    }
}

void HomeStart::PrepareEvents(SaveUserInfo& save)
{
    constexpr size_t moonAges = 29;
    save.IsMoonAge = save.IsMoonAge && save.GotMoonAgeList.size() < moonAges;
    for (ProtectedInt* step : {&save.EventAttendStep, &save.LimitEventAttendStep, &save.WinterEventAttendStep})
        *step = std::max<int>(*step, 1);
}

void HomeStart::ReportCurrentMission(const SaveUserInfo& save)
{
    const auto& missions = MissionTable::Instance()->MissionTableList();
    if (save.MissionStep < 0 || save.MissionStep >= static_cast<int>(missions.size()))
        return;

    const MissionInfo& mission = missions[save.MissionStep];
    MainMenuManager& hub = *MainMenuManager::instance;
    if (mission.MissionType == MissionType::AreaOpen || mission.MissionType == MissionType::AreaLvUp)
        hub.CheckMission(mission.MissionType, mission.MissionClearValue, "None", 1);
    else if (mission.MissionType == MissionType::ConstellationLab)
        hub.CheckMission(mission.MissionType, "None", mission.MissionClearValue, 1);
    else
        hub.CheckMission(mission.MissionType, "None", "None", 0);
}
