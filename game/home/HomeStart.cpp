#include "game/home/HomeStart.h"

#include "game/progression/MainTutorial.h"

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
        save.TutorialStep = std::max<TutorialStep>(save.TutorialStep, MainTutorial::FirstStepAt(save.MissionStep));
        if (save.TutorialStep == TutorialStep::TutorialComplete)
            MainTutorial::Finish(save);
    }

    if (save.IsExplorationTutorial && save.ExplorationTutorialStep != ExplorationTutorialStep::ExplorationReady)
    {
        save.ExplorationTutorialStep = ExplorationTutorialStep::ExplorationTutorialComplete;
        save.IsExplorationTutorial = false;
    }
    if (save.IsCostumeTutorial && save.CostumeTutorialStep != CostumeTutorialStep::CostumeAreaMenuTouch)
    {
        save.CostumeTutorialStep = CostumeTutorialStep::CostumeTutorialComplete;
        save.IsCostumeTutorial = false;
    }
}
