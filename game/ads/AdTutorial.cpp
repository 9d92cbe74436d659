#include "game/ads/AdTutorial.h"

#include "game/ads/PopupAdReward.h"
#include "game/core/GameData.h"
#include "game/core/TutorialSteps.h"
#include "game/progression/TutorialGuide.h"

namespace
{
const Object* FreeButton()
{
    const auto* popup = AdTutorial::IsRunning() ? FindComponent<PopupAdReward>() : nullptr;
    return popup && popup->IsFree() ? popup->getButtonObj->Owner() : nullptr;
}

const bool areHintsAdded = TutorialGuide::AddHint(FreeButton, "Tutorial/Tutor_Guide_9_2") &&
                           TutorialGuide::AddHint("heartOffer", AdTutorial::IsRunning, "Tutorial/Tutor_Notice_9_1");
}

bool AdTutorial::IsRunning()
{
    const SaveUserInfo& save = Save();
    return save.IsTutorial &&
           (save.TutorialStep == TutorialStep::MissionHeartAdIconTouch || save.TutorialStep == TutorialStep::MissionShowAdRewardGet);
}

void AdTutorial::End()
{
    Save().TutorialStep = TutorialStep::MissionHeartAdRewardGet;
}
