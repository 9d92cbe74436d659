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
ResetOnRestart<double> secondsLeft(0);
ResetOnRestart<int> lastTouched(-1);    // of the wishes that have come true

void ShowMissions()
{
    SoundManager::PlayButton();
    if (MissionRules::IsMissionDone())
        lastTouched = Save().MissionStep;
    PopupManager::instance->ShowPopup<PopupMission>()->WhenClosed(
        [](bool isFulfilled)
        {
            if (isFulfilled)
                Missions::Announce();    // the next one
        });
}

const bool isInGarden = HudEntry::Add({.zone = HudZone::Missions,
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
    Run(_tell());
}

Task MissionButton::_tell()
{
    constexpr double beat = 0.5;    // seconds
    while (true)
    {
        const bool isGolden = MissionRules::IsMissionDone() && lastTouched != Save().MissionStep;
        const bool canBeRead = PopupManager::instance->IsRootPopup() && !TutorialGuide::IsLeading();
        const bool isShown = canBeRead && (isGolden || secondsLeft > 0);
        if (isShown)    // else it fades as it was
            ShowMission(isGolden);
        ShowStrip(isShown);
        co_await Seconds(beat);
        if (canBeRead)
            *secondsLeft -= beat;
    }
}

void MissionButton::ShowMission(bool isGolden)
{
    const MissionInfo& wish = MissionRules::CurrentMission();
    const MissionRules::Progress progress = MissionRules::CurrentProgress();
    strip->colour = Colour::Of(isGolden ? "spend" : "overWorld");
    missionLabel->colour = countLabel->colour = Colour::Of(isGolden ? "ink" : "white");
    missionLabel->SetText(Missions::TextOf(wish));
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
