#include "game/ads/AdTutorial.h"

#include "game/ads/PopupAdReward.h"
#include "game/core/GameData.h"
#include "game/core/TutorialSteps.h"
#include "game/progression/TutorialGuide.h"

namespace
{
const Object* Present()
{
    const auto* popup = AdTutorial::IsAwaited() ? FindComponent<PopupAdReward>() : nullptr;
    return popup && popup->IsPresent() ? popup->getButtonObj->Owner() : nullptr;
}

const bool areHintsAdded = TutorialGuide::AddHint(Present, "Tutorial/Tutor_Guide_9_2") &&
                           TutorialGuide::AddHint("heartOffer", AdTutorial::IsAwaited, "Tutorial/Tutor_Notice_9_1");
}

bool AdTutorial::IsAwaited()
{
    const SaveUserInfo& save = Save();
    return save.IsTutorial &&
           (save.TutorialStep == TutorialStep::MissionHeartAdIconTouch || save.TutorialStep == TutorialStep::MissionShowAdRewardGet);
}

void AdTutorial::TakePresent()
{
    Save().TutorialStep = TutorialStep::MissionHeartAdRewardGet;
}
