#include "game/progression/MissionButton.h"

#include "engine/base/ResetOnRestart.h"
#include "game/core/GameData.h"
#include "game/core/TutorialSteps.h"
#include "game/progression/MainTutorial.h"
#include "game/progression/PopupMission.h"
#include "game/progression/TutorialGuide.h"
#include "game/rules/MissionRules.h"
#include "game/season/SeasonPass.h"
#include "game/ui/HudEntry.h"
#include "game/ui/PopupManager.h"

LAYOUT(MissionButton, strip, missionLabel, countLabel);

namespace
{
ResetOnRestart<double> secondsLeft(0);    // how much longer the strip with the mission's text is shown
ResetOnRestart<int> lastDismissed(-1);    // index of the completed mission whose golden strip the player has dismissed; -1 for none

void ShowMissions()
{
    SoundManager::PlayButton();
    if (MissionRules::IsMissionDone())
        lastDismissed = Save().MissionStep;
    PopupManager::instance->ShowPopup<PopupMission>()->WhenClosed(
        [](bool isClaimed)
        {
            if (isClaimed)
                Missions::Announce();    // shows the next mission
        });
}

const bool isOnScreen = HudEntry::Add({.zone = HudZone::Missions,
                                       .name = "missionButton",
                                       .icon = "btn_quest_01",
                                       .term = "UIMenu/MenuTitle_Mission",
                                       .onClick = ShowMissions,
                                       .isShown =
                                           []
                                       {
                                           return MainTutorial::HasReached(TutorialStep::MissionMenuTouch) &&
                                                  MissionRules::CurrentMission().MissionType != MissionType::None;
                                       },
                                       .isMarked = [] { return MissionRules::IsMissionDone() || SeasonPass::IsAnyWaiting(); },
                                       .layout = "MissionButton"});
}

void MissionButton::Announce()
{
    secondsLeft = 30;
}

void MissionButton::OnStart()
{
    Run(_updateStrip());
}

Task MissionButton::_updateStrip()
{
    constexpr double interval = 0.5;    // seconds between updates
    while (true)
    {
        const bool isGolden = MissionRules::IsMissionDone() && lastDismissed != Save().MissionStep;
        const bool canBeRead = PopupManager::instance->IsRootPopup() && !TutorialGuide::IsLeading();
        const bool isShown = canBeRead && (isGolden || secondsLeft > 0);
        if (isShown)    // don't change the text while the strip fades out
            ShowMission(isGolden);
        ShowStrip(isShown);
        co_await Seconds(interval);
        if (canBeRead)
            *secondsLeft -= interval;
    }
}

void MissionButton::ShowMission(bool isGolden)
{
    const MissionInfo& mission = MissionRules::CurrentMission();
    const MissionRules::Progress progress = MissionRules::CurrentProgress();
    strip->colour = Colour::Of(isGolden ? "spend" : "overWorld");
    missionLabel->colour = countLabel->colour = Colour::Of(isGolden ? "ink" : "white");
    missionLabel->SetText(Missions::TextOf(mission));
    countLabel->SetText(Format("{0} / {1}", std::min(progress.done, progress.goal), progress.goal));
}

void MissionButton::ShowStrip(bool isShown)
{
    if (isShown == strip->Owner()->IsActive())
        return;
    if (!isShown)
    {
        strip->FadeTo(0, 0.2).OnEnd([this] { strip->Owner()->SetActive(false); });
        return;
    }
    strip->Owner()->SetActive(true);
    strip->alpha = 1;
    strip->Owner()->SetLocalScale(0.6f);
    strip->Owner()->ScaleTo(1, 0.3).Ease(Easing::OutBack);
}
