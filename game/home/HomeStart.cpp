#include "game/home/HomeStart.h"

#include "game/services/MyAnalytics.h"
#include "game/sky/MoonAgeRules.h"

namespace
{
// A step that waits for a wish goes when that is past.
TutorialStep StepOfWish(int wish)
{
    constexpr int photo = 2, film = 4, talent = 16;
    return wish < photo    ? TutorialStep::HumanHeartTouch
           : wish < film   ? TutorialStep::MissionPhoto
           : wish < talent ? TutorialStep::MissionHeartAdIconTouch
           : wish > talent ? TutorialStep::TutorialComplete
                           : TutorialStep::MissionSkill;
}
}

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
        save.TutorialStep = std::max<TutorialStep>(save.TutorialStep, StepOfWish(save.MissionStep));
        save.IsTutorial = save.TutorialStep != TutorialStep::TutorialComplete;
        if (!save.IsTutorial)
            MyAnalytics::FunnelEvent("f_tutor_done");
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

void HomeStart::PrepareEvents(SaveUserInfo& save)
{
    MoonAgeRules::GiveCostumeForAll();    // older games could end between the last Moon and its costume
    for (ProtectedInt* step :
         {&save.EventAttendStep, &save.LimitEventAttendStep, &save.LimitEventPassAttendStep, &save.WinterEventAttendStep})
        *step = std::max<int>(*step, 1);
}
