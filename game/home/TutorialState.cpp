#include "game/home/TutorialState.h"

#include "game/core/GameData.h"
#include "game/progression/MainTutorial.h"
#include "game/wardrobe/CostumeTutorial.h"

void TutorialState::Repair(bool isFirstRun)
{
    SaveUserInfo& save = Save();
    if (save.IsTutorial && isFirstRun && save.TutorialStep != TutorialStep::HumanHeartTouch)
        MainTutorial::Finish(save);    // the save comes from another device, so the player already knows the game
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
