#include "game/home/HomeStart.h"

#include "game/core/GameData.h"
#include "game/progression/MainTutorial.h"
#include "game/sky/MoonAgeRules.h"
#include "game/wardrobe/CostumeTutorial.h"

void HomeStart::RepairTutorials(bool isFirstRun)
{
    SaveUserInfo& save = GameData::instance->SaveUserInfo;
    if (save.IsTutorial && isFirstRun && save.TutorialStep != TutorialStep::HumanHeartTouch)
        MainTutorial::Finish(save);    // a garden from elsewhere: its player knows the way
    if (!save.IsTutorial)
        save.IsCostumeTutorial = save.IsShopTutorial = false;
    CostumeTutorial::GoOn();
    if (!save.IsShopTutorial && !save.IsCostumeTutorial)
        save.IsBookOpen = true;

    if (save.IsExplorationTutorial && save.ExplorationTutorialStep != ExplorationTutorialStep::ExplorationReady)
    {
        save.ExplorationTutorialStep = ExplorationTutorialStep::ExplorationTutorialComplete;
        save.IsExplorationTutorial = false;
    }
}

void HomeStart::PrepareEvents(SaveUserInfo& save)
{
    MoonAgeRules::GiveCostumeForAll();    // older games could end between the last Moon and its costume
    for (ProtectedInt* step :
         {&save.EventAttendStep, &save.LimitEventAttendStep, &save.LimitEventPassAttendStep, &save.WinterEventAttendStep})
        *step = std::max<int>(*step, 1);
}
